namespace tern.Game.Test;

/// <summary>A command with its reply, as <see cref="MessengerTest"/> sends it around.</summary>
public sealed class CmdResponseMessage<TResponse>(SCommand aCmd, TResponse aPbResponse)
{
    public SCommand Cmd { get; set; } = aCmd;

    public TResponse PbResponse { get; set; } = aPbResponse;
}
