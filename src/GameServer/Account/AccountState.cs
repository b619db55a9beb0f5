using Google.Protobuf.Reflection;

namespace Tern.GameServer;

/// <summary>Puts together what the game is told of an account.</summary>
internal static class AccountState
{
    // What a save holds of a feature has its place in the state, too: the part with the same message.
    private static readonly (FieldDescriptor Save, FieldDescriptor State)[] saved =
        [.. Parts(PbSave.Descriptor).Join(Parts(PbGameData.Descriptor), static part => part.Key, static part => part.Key, static (save, state) => (save.Value, state.Value))];

    // Only a full login takes them; replies leave them out. The pack against ads is sold by the server, which tells of it at once.
    private static readonly FieldDescriptor[] offline =
        [.. saved.Select(static part => part.State).Where(static part => part.FieldNumber != PbGameData.NoAdEventFieldNumber)];

    /// <summary>All of it, for a login.</summary>
    public static PbGameData Whole(ServerCall call)
    {
        var data = new PbGameData();
        AddSaved(data, SPlayer.Inst.TakeSave());
        foreach (var feature in ServerFeatures.All)
        {
            feature.Save(data);
            feature.Tell(call, data);
        }
        return data;
    }

    /// <summary>Adds the features that a save holds.</summary>
    internal static void AddSaved(PbGameData data, PbSave save)
    {
        foreach (var (from, to) in saved)
            if (from.Accessor.GetValue(save) is { } part) to.Accessor.SetValue(data, part);
    }

    /// <summary>What the server runs, for a reply.</summary>
    public static PbGameData Online(ServerCall call)
    {
        var data = Whole(call);
        foreach (var part in offline) part.Accessor.Clear(data);
        return data;
    }

    /// <summary>Fails where two features share a message: one would overwrite the other's progress.</summary>
    private static Dictionary<MessageDescriptor, FieldDescriptor> Parts(MessageDescriptor whole) =>
        whole.Fields.InDeclarationOrder().Where(static field => field is { FieldType: FieldType.Message, IsRepeated: false }).ToDictionary(static field => field.MessageType);
}
