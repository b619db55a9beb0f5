/*
 * Attaches a BindingContext to a node from outside, made when it is first asked for and disposed
 * when the node is destroyed. The extension methods find it through Behaviour and pass their work
 * on to it. On a missing or destroyed node, setting a view model and adding or clearing bindings
 * do nothing, whereas creating a binding set throws.
 */
using System.Runtime.CompilerServices;
using Quill.UI.Binding;
using Tern.Engine.Ui;

namespace Quill.UI;

/// <summary>Anchors the binding context of a node; it ends with the node.</summary>
public sealed class SUIBehaviour
{
    /// <summary>
    /// The initializer of Context runs before this body, so the context already exists when its
    /// Dispose is hooked to the node.
    /// </summary>
    internal SUIBehaviour(UiNode node) => node.Destroyed += Context.Dispose;

    internal BindingContext Context { get; } = new();
}

/// <summary>Gives any node a view model and ties its members to it.</summary>
public static class SUIExtension
{
    /// <summary>
    /// Weak keys: an entry does not keep its node alive, and it goes when the node is collected,
    /// even though bindings in it may point back to the node.
    /// </summary>
    private static readonly ConditionalWeakTable<UiNode, SUIBehaviour> Anchors = [];

    /// <summary>
    /// The destroyed check comes before the lookup; otherwise a late call would make a new context
    /// whose end, the Destroyed event, has already passed.
    /// </summary>
    public static SUIBehaviour? Behaviour(this UiNode? node) =>
        node is null or { IsDestroyed: true } ? null : Anchors.GetValue(node, static owner => new SUIBehaviour(owner));

    public static BindingContext? BindingContext(this UiNode? node) => node.Behaviour()?.Context;

    public static void SetDataContext(this UiNode node, object? dataContext)
    {
        if (node.BindingContext() is { } context) context.DataContext = dataContext;
    }

    public static object? GetDataContext(this UiNode node) => node.BindingContext()?.DataContext;

    /// <summary>
    /// Sets made for the same node share its one context, so bindings from earlier sets stay beside
    /// the new ones.
    /// </summary>
    public static BindingSet<TObject, TSource> CreateBindingSet<TObject, TSource>(this TObject node) where TObject : UiNode =>
        new(Context(node), node);

    public static BindingSet<TObject, TSource> CreateBindingSet<TObject, TSource>(this TObject node, TSource dataContext) where TObject : UiNode
    {
        // The view model is set first: bindings already on the node switch to it now, and those of
        // the new set receive it as Build adds them.
        node.SetDataContext(dataContext);
        return node.CreateBindingSet<TObject, TSource>();
    }

    public static BindingSet<TObject, object> CreateBindingSet<TObject>(this TObject node) where TObject : UiNode => new(Context(node), node);

    public static BindingSet<UiNode, object> CreateSimpleBindingSet(this UiNode node) => new(Context(node), node);

    /// <summary>
    /// The node is both the owner of the binding and its target.
    /// </summary>
    public static void AddBinding(this UiNode node, BindingDescription description) => node.AddBinding(node, description);

    public static void AddBindings(this UiNode node, IEnumerable<BindingDescription>? descriptions) => node.AddBindings(node, descriptions);

    public static void AddBinding(this UiNode node, IBinding binding, object? key = null) => node.BindingContext()?.Add(binding, key);

    public static void AddBindings(this UiNode node, IEnumerable<IBinding>? bindings, object? key = null)
    {
        // A null list counts as an empty one.
        foreach (var binding in bindings ?? []) node.AddBinding(binding, key);
    }

    /// <summary>
    /// The owner and the target may differ: the binding takes the view model of the node and ends
    /// with it, whatever the target is.
    /// </summary>
    public static void AddBinding(this UiNode node, object target, BindingDescription description, object? key = null) =>
        node.BindingContext()?.Add(target, description, key);

    public static void AddBindings(this UiNode node, object target, IEnumerable<BindingDescription>? descriptions, object? key = null)
    {
        foreach (var description in descriptions ?? []) node.AddBinding(target, description, key);
    }

    public static void AddBindings(this UiNode node, IReadOnlyDictionary<object, IEnumerable<BindingDescription>>? bindingMap, object? key = null)
    {
        foreach (var (target, descriptions) in bindingMap ?? new Dictionary<object, IEnumerable<BindingDescription>>())
            node.AddBindings(target, descriptions, key);
    }

    /// <summary>
    /// A null key clears only the bindings that were added without a key, not all of them.
    /// </summary>
    public static void ClearBindings(this UiNode node, object? key) => node.BindingContext()?.Clear(key);

    public static void ClearAllBindings(this UiNode node) => node.BindingContext()?.Clear();

    /// <summary>
    /// A binding set needs a context to build into, so here a destroyed node is an error and not a
    /// silent skip.
    /// </summary>
    private static BindingContext Context(UiNode node) =>
        node.BindingContext() ?? throw new InvalidOperationException($"\"{node.Name}\" has been destroyed.");
}
