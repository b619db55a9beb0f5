using Google.Protobuf;

namespace tern.Game;

/// <summary>
/// Messages that fill a whole file. A file that cannot be read as its message counts as missing and is named in the
/// log: one damaged copy never keeps the game from starting.
/// </summary>
public static class SStoredMessage
{
    /// <summary>The message in the selected server's folder, or none.</summary>
    /// <param name="parser">Reads the message.</param>
    /// <param name="name">The file.</param>
    /// <param name="usable">Refuses a message that can be read but lacks what every such message holds.</param>
    public static T? Load<T>(MessageParser<T> parser, string name, Func<T, bool>? usable = null) where T : class, IMessage<T> =>
        SStorage.Inst.LoadFile(name, bytes => Parse(parser, bytes, usable));

    /// <summary>The message that ships with the game, or none.</summary>
    public static async Task<T?> LoadPackaged<T>(MessageParser<T> parser, string name, ILog logger, Func<T, bool>? usable = null)
        where T : class, IMessage<T>
    {
        if (!SPkgStorage.Inst.FileExists(name))
            return null;
        try
        {
            return Parse(parser, await SPkgStorage.Inst.LoadFile(name), usable);
        }
        catch (Exception error) when (error is InvalidDataException or IOException)
        {
            logger.Error($"The packaged \"{name}\" cannot be read.", error);
            return null;
        }
    }

    private static T Parse<T>(MessageParser<T> parser, byte[] bytes, Func<T, bool>? usable) where T : class, IMessage<T>
    {
        var message = parser.ParseFrom(bytes);
        return usable?.Invoke(message) ?? true ? message : throw new InvalidDataException($"This {typeof(T).Name} is incomplete.");
    }
}
