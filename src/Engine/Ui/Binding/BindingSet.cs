/*
 * Collects bindings as waiting actions and adds them to a BindingContext, in the order written,
 * when Build is called. Bind returns a builder that fills in a description, while On ties a
 * handler to an InteractionRequest found on the view model.
 */
using System.Linq.Expressions;

namespace Quill.UI.Binding;

/// <summary>Bindings that are written down first and come alive together with <see cref="Build"/>.</summary>
public sealed class BindingSet<TObject, TSource>(BindingContext context, TObject owner) where TObject : class
{
    private readonly List<Action> waiting = [];

    public BindingBuilder<TObject, TSource> Bind() => Bind(owner);

    public BindingBuilder<TTarget, TSource> Bind<TTarget>(TTarget target) where TTarget : class
    {
        var description = new BindingDescription();
        // The action keeps a reference to a description that is still blank here. The builder
        // fills it afterwards, and the DataBinding reads it only during Build, so the chain of For
        // and To must be finished by then.
        waiting.Add(() => context.Add(target, description));
        return new BindingBuilder<TTarget, TSource>(description);
    }

    /// <summary>Answers a request of the view model.</summary>
    public void On(Expression<Func<TSource, InteractionRequest>> request, Action<object, InteractionEventArgs> handler)
    {
        var source = new SourceExpression(request);
        waiting.Add(() => context.Add(new RequestBinding(source, handler)));
    }

    public void On(Expression<Func<TSource, InteractionRequest>> request, Action handler) => On(request, (_, _) => handler());

    public void Build()
    {
        foreach (var add in waiting) add();
        // A second Build adds only what was written since the first.
        waiting.Clear();
    }

    private sealed class RequestBinding(SourceExpression source, Action<object, InteractionEventArgs> handler) : IBinding
    {
        private InteractionRequest? request;
        private object? dataContext;

        public object? DataContext
        {
            get => dataContext;
            set
            {
                // The handler leaves the old request before the new one is read, so that it
                // answers one view model at a time. The request is read once for each view model
                // set; replacing it within the same view model is not noticed.
                if (request != null) request.Raised -= handler;
                dataContext = value;
                request = value == null ? null : source.Read(value) as InteractionRequest;
                if (request != null) request.Raised += handler;
            }
        }

        /// <summary>
        /// Going through the setter with null takes the handler off the request.
        /// </summary>
        public void Dispose() => DataContext = null;
    }
}
