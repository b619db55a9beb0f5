/*
 * Turns a lambda over a view model into something that can be read, watched and, when it ends in a
 * writable property, written. The constructor prepares the reader and lists the steps: the
 * properties whose owners can announce changes. A Watcher subscribes to the owner of each step
 * and, when one of those properties changes, finds the owners anew before it calls back.
 */
using System.ComponentModel;
using System.Linq.Expressions;
using System.Reflection;

namespace Quill.UI.Binding;

/// <summary>
/// A value read from a view model, which tells when any property that it reads changes. A plain path can be written too.
/// </summary>
public sealed class SourceExpression
{
    private readonly LambdaExpression expression;
    private readonly Func<object, object?> read;
    /// <summary>
    /// For x =&gt; x.Player.Name, with both owners able to notify, there are two steps: the owner
    /// x.Player with "Name", then the owner x with "Player".
    /// </summary>
    private readonly List<(Func<object, object?> Owner, string Property)> steps = [];

    public SourceExpression(LambdaExpression expression)
    {
        // This must be set first, because Compile and StepFinder take the parameter of the lambda
        // from it.
        this.expression = expression;
        read = Compile(expression.Body);
        new StepFinder(this).Visit(expression.Body);
    }

    public object? Read(object source) => read(source);

    public void Write(object source, object? value)
    {
        // Only a property at the very end of the expression can be written; a field, a sum or a
        // method call throws.
        if (expression.Body is not MemberExpression { Member: PropertyInfo { CanWrite: true } property, Expression: { } owner })
            throw new InvalidOperationException($"\"{expression}\" cannot be written.");
        // When the owner reads as null, there is nowhere to write and the value is dropped.
        if (Compile(owner)(source) is { } target) property.SetValue(target, TargetMember.Fit(value, property.PropertyType));
    }

    /// <summary>Calls back on each change until it is disposed.</summary>
    public IDisposable Watch(object source, Action changed) => new Watcher(this, source, changed);

    private Func<object, object?> Compile(Expression body)
    {
        var own = expression.Parameters[0];
        if (body == own) return static source => source;
        // A property directly on the view model needs no expression tree. DoNotWrapExceptions lets
        // a getter's own exception through, so Follow can catch a NullReferenceException here just
        // as it does from a longer path.
        if (body is MemberExpression { Member: PropertyInfo property } member && member.Expression == own)
            return source => property.GetValue(source, BindingFlags.DoNotWrapExceptions, null, null, null);
        // Read a few times in a second at most, machine code would not be worth the frame in which a window is made.
        var parameter = Expression.Parameter(typeof(object));
        // The reader takes a plain object, so the lambda's typed parameter is replaced by a cast
        // of that object.
        var typed = new Replacer(own, Expression.Convert(parameter, own.Type)).Visit(body);
        return Expression.Lambda<Func<object, object?>>(Expression.Convert(typed, typeof(object)), parameter).Compile(preferInterpretation: true);
    }

    private sealed class Replacer(ParameterExpression from, Expression to) : ExpressionVisitor
    {
        protected override Expression VisitParameter(ParameterExpression node) => node == from ? to : node;
    }

    private sealed class StepFinder(SourceExpression source) : ExpressionVisitor
    {
        protected override Expression VisitMember(MemberExpression node)
        {
            // The declared type of the owner decides, not the object found at run time: a property
            // typed as a class without INotifyPropertyChanged gives no step.
            if (node.Member is PropertyInfo && node.Expression is { } owner && typeof(INotifyPropertyChanged).IsAssignableFrom(owner.Type))
                source.steps.Add((source.Compile(owner), node.Member.Name));
            return base.VisitMember(node);
        }
    }

    private sealed class Watcher : IDisposable
    {
        private readonly SourceExpression expression;
        private readonly object source;
        private readonly Action changed;
        /// <summary>
        /// Runs parallel to the steps: slot i holds the owner that step i is subscribed to, or
        /// null.
        /// </summary>
        private readonly INotifyPropertyChanged?[] watched;

        public Watcher(SourceExpression expression, object source, Action changed)
        {
            (this.expression, this.source, this.changed) = (expression, source, changed);
            watched = new INotifyPropertyChanged?[expression.steps.Count];
            // This only subscribes; the first reading of the value is left to the caller.
            Follow();
        }

        public void Dispose()
        {
            foreach (var owner in watched)
                if (owner != null) owner.PropertyChanged -= OnChanged;
            // The emptied slots make a second Dispose harmless.
            Array.Clear(watched);
        }

        private void Follow()
        {
            for (var i = 0; i < watched.Length; i++)
            {
                INotifyPropertyChanged? owner;
                try
                {
                    owner = expression.steps[i].Owner(source) as INotifyPropertyChanged;
                }
                catch (NullReferenceException)
                {
                    // A part of the path is not there yet.
                    owner = null;
                }
                // An unchanged owner keeps its subscription; adding it again would make one change
                // arrive twice.
                if (ReferenceEquals(owner, watched[i])) continue;
                if (watched[i] is { } before) before.PropertyChanged -= OnChanged;
                watched[i] = owner;
                if (owner != null) owner.PropertyChanged += OnChanged;
            }
        }

        private void OnChanged(object? sender, PropertyChangedEventArgs change)
        {
            for (var i = 0; i < watched.Length; i++)
            {
                if (!ReferenceEquals(sender, watched[i])) continue;
                // A null or empty name means by convention that all properties may have changed,
                // so it matches each step.
                if (!string.IsNullOrEmpty(change.PropertyName) && change.PropertyName != expression.steps[i].Property) continue;
                // Following comes before the callback: if x.Player was replaced, the new player
                // must be watched from now on, and the old one let go.
                Follow();
                changed();
                return;
            }
        }
    }
}
