using Harbor.Pbs;

namespace Tern.GameServer;

/// <summary>A request turns out to be one that the world doesn't take. Whatever it has changed by then is undone.</summary>
internal sealed class RefusedException(ERCode code, string message) : Exception(message)
{
    public ERCode Code => code;
}
