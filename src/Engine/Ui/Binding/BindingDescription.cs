using System.Linq.Expressions;

namespace Quill.UI.Binding;

/// <summary>Which member of a target takes which value of the view model, and how.</summary>
public class BindingDescription
{
    public string TargetName { get; set; } = "";

    /// <summary>The event of the target that tells changes of the member.</summary>
    public string? UpdateTrigger { get; set; }

    public BindingMode Mode { get; set; }

    public SourceExpression? Source { get; set; }
}

/// <summary>Writes a <see cref="BindingDescription"/> word by word.</summary>
public sealed class BindingBuilder<TTarget, TSource>(BindingDescription description) where TTarget : class
{
    public BindingBuilder<TTarget, TSource> For(string member, string? updateTrigger = null)
    {
        (description.TargetName, description.UpdateTrigger) = (member, updateTrigger);
        return this;
    }

    public BindingBuilder<TTarget, TSource> For<TResult>(Expression<Func<TTarget, TResult>> member) => For(NameOf(member));

    /// <summary>The event tells when the player has changed the member.</summary>
    public BindingBuilder<TTarget, TSource> For<TResult, TEvent>(Expression<Func<TTarget, TResult>> member,
        Expression<Func<TTarget, TEvent>> updateTrigger) => For(NameOf(member), NameOf(updateTrigger));

    /// <summary>A property, or any expression on the view model: it is read again when a property in it changes.</summary>
    public BindingBuilder<TTarget, TSource> To<TResult>(Expression<Func<TSource, TResult>> source)
    {
        description.Source = new SourceExpression(source);
        return this;
    }

    public BindingBuilder<TTarget, TSource> TwoWay() => In(BindingMode.TwoWay);

    public BindingBuilder<TTarget, TSource> OneWay() => In(BindingMode.OneWay);

    public BindingBuilder<TTarget, TSource> OneTime() => In(BindingMode.OneTime);

    public BindingBuilder<TTarget, TSource> OneWayToSource() => In(BindingMode.OneWayToSource);

    private static string NameOf(LambdaExpression member) => (member.Body as MemberExpression)?.Member.Name
        ?? throw new ArgumentException($"\"{member}\" names no member.");

    private BindingBuilder<TTarget, TSource> In(BindingMode mode)
    {
        description.Mode = mode;
        return this;
    }
}
