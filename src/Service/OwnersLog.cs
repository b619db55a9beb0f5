using tern.Log;

namespace Tern.Service;

/// <summary>What a game tells its developers is no news to the owner of a world, who reads first what there is to do.</summary>
internal sealed class OwnersLog : SHostLog
{
    public override void Write(Level level, string line)
    {
        if (level >= Level.INFO) Console.Write(level, line);
    }
}
