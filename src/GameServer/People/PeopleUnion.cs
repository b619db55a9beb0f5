namespace Tern.GameServer.People;

/// <summary>A union that the server simulates.</summary>
public sealed record PeopleUnion(int Id, string Name, int Flag, int RequireLevel, int Size, bool IsBusy)
{
    private readonly List<Person> members = [];

    /// <summary>By number; the first leads.</summary>
    public IReadOnlyList<Person> Members => members;

    internal void Add(Person person) => members.Add(person);
}
