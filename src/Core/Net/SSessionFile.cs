using System.Security.Cryptography;
using Google.Protobuf;
using Harbor.Pbs;

namespace tern.Game;

/// <summary>The session of this device at the chosen server, encrypted with the key of the installation.</summary>
internal static class SSessionFile
{
    private const string SaveName = "harbor.dat";
    private static readonly ILog logger = LogManager.GetLogger(typeof(SSessionFile));

    /// <summary>A new session where there is none to be read.</summary>
    public static PbSessionSave Load() => SStorage.Inst.LoadFile(SaveName, Read) ?? new PbSessionSave();

    /// <summary>False when the disk refuses it, or what leads to it.</summary>
    public static bool Save(PbSessionSave aSession)
    {
        try
        {
            SafeFile.Write(SStorage.Inst.GetPath(SaveName), DefaultEncryptor.OfThisInstallation.Encode(aSession.ToByteArray()), secret: true);
            return SServer.RememberServers();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            logger.Error("The session could not be saved.", error);
            return false;
        }
    }

    public static void Delete() => SStorage.Inst.DeleteFile(SaveName);

    private static PbSessionSave? Read(byte[] bytes)
    {
        try
        {
            return Whole(PbSessionSave.Parser.ParseFrom(DefaultEncryptor.OfThisInstallation.Decode(bytes)));
        }
        catch (Exception error) when (error is CryptographicException or InvalidProtocolBufferException)
        {
            // It may lie there as it is.
            return Whole(PbSessionSave.Parser.ParseFrom(bytes)) ?? throw new InvalidDataException("This is no session.", error);
        }
    }

    private static PbSessionSave? Whole(PbSessionSave session) => session is { AccountId: > 0, SignKey.Length: 40 } ? session : null;
}
