using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace Tern.Engine;

/// <summary>Calls the public operation that a clip names. Pieces need no table of what their clips may call.</summary>
internal static class ClipOperations
{
    private static readonly ConcurrentDictionary<(Type, string), MethodInfo?> Known = new();

    public static void Call(object target, string operation, object? argument)
    {
        var method = Known.GetOrAdd((target.GetType(), operation), static key => Find(key.Item1, key.Item2));
        if (method == null) return;
        var parameters = method.GetParameters();
        var values = parameters.Length == 0 ? [] : new[] { Fit(argument, parameters[0].ParameterType) };
        if (method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, values, null) is Task task) task.Forget();
    }

    private static MethodInfo? Find(Type type, string operation) => type
        .GetMethods(BindingFlags.Instance | BindingFlags.Public)
        .FirstOrDefault(method => method.Name == operation && method.GetParameters().Length < 2);

    private static object? Fit(object? argument, Type type)
    {
        if (argument == null || type.IsInstanceOfType(argument)) return argument;
        if (type.IsEnum)
            return argument is string name ? Enum.Parse(type, name) : Enum.ToObject(type, argument);
        return Convert.ChangeType(argument, type, CultureInfo.InvariantCulture);
    }
}
