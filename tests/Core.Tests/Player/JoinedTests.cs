/*
 * Searches the game's assembly by reflection for commands and player features that are missing
 * from SCommandTable.All or SPlayerFeatures.All, so a forgotten entry fails here by name.
 */
using System.Reflection;
using tern.Game;
using Tern.Tests;

namespace Tern.Core.Tests;

/// <summary>What a new feature leaves out of the tables fails nowhere: the server does not pay, and a restart forgets.</summary>
public sealed class JoinedTests
{
    private static readonly Type[] types = typeof(SPlayerFeatures).Assembly.GetTypes();

    /// <summary>
    /// Open generic types are passed over because a static field has no value to read until the
    /// type arguments are known.
    /// </summary>
    [Fact]
    public void Every_command_stands_in_the_table() => Assert.Empty(
        from type in types
        where !type.ContainsGenericParameters
        from field in type.GetFields(BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static)
        where typeof(SCommandRow).IsAssignableFrom(field.FieldType) && !SCommandTable.All.Values.Contains((SCommandRow)field.GetValue(null)!)
        select $"{type.Name}.{field.Name}");

    [Fact]
    public void Every_feature_of_the_player_is_saved()
    {
        using var host = new TestHost();
        // Abstract types cannot be the runtime type of a listed feature, so only concrete classes
        // are compared.
        Assert.Empty(types.Where(static type => type is { IsClass: true, IsAbstract: false } && typeof(IPlayerFeature).IsAssignableFrom(type))
            .Except(SPlayerFeatures.All.Select(static feature => feature.GetType())));
    }
}
