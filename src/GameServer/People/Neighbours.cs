using System.Globalization;
using System.Text.Json;

namespace Tern.GameServer.People;

/// <summary>Everybody whom the server simulates: the same people for every account and feature.</summary>
public static class Neighbours
{
    public static IReadOnlyList<PeopleUnion> Unions { get; } = ReadUnions();

    /// <summary>By number, from 1.</summary>
    public static IReadOnlyList<Person> All { get; } = ReadPeople();

    public static Person? Find(long accountId) =>
        accountId - Person.FirstAccount is > 0 and var number && number <= All.Count ? All[(int)number - 1] : null;

    private static List<PeopleUnion> ReadUnions()
    {
        using var file = Open("unions.json");
        using var unions = JsonDocument.Parse(file);
        return [.. unions.RootElement.GetProperty("unions").EnumerateArray().Select(static union => new PeopleUnion(
            union.GetProperty("id").GetInt32(), union.GetProperty("name").GetString()!, union.GetProperty("flag").GetInt32(),
            union.GetProperty("requireLv").GetInt32(), union.GetProperty("size").GetInt32(), union.GetProperty("temper").GetString() == "busy"))];
    }

    private static List<Person> ReadPeople()
    {
        var unions = Unions.ToDictionary(static union => union.Id.ToString(CultureInfo.InvariantCulture));
        var people = new List<Person>();
        using var names = new StreamReader(Open("names.csv"));
        names.ReadLine();
        while (names.ReadLine()?.Split(',') is [var id, var name, var avatar, var utc, var union])
        {
            var person = new Person(int.Parse(id, CultureInfo.InvariantCulture), name, avatar, double.Parse(utc, CultureInfo.InvariantCulture),
                unions.GetValueOrDefault(union));
            people.Add(person);
            person.Union?.Add(person);
        }
        return people;
    }

    private static Stream Open(string name) => typeof(Neighbours).Assembly.GetManifestResourceStream($"people/{name}")!;
}
