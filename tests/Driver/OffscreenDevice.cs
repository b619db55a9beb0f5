using System.Collections.Concurrent;
using System.Runtime.ExceptionServices;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Tern.Driver;

/// <summary>
/// A graphics device without any display. It belongs to one thread for the life of the process, so all that draws
/// runs there, one after the other.
/// </summary>
public sealed partial class OffscreenDevice : Game
{
    private static readonly BlockingCollection<Action> Work = [];
    private static readonly Lazy<Thread> Runner = new(static () =>
    {
        var thread = new Thread(static () =>
        {
            foreach (var work in Work.GetConsumingEnumerable()) work();
        })
        { IsBackground = true, Name = "Offscreen" };
        thread.Start();
        return thread;
    });

    private static OffscreenDevice? current;

    private OffscreenDevice()
    {
        _ = new GraphicsDeviceManager(this)
        {
            GraphicsProfile = GraphicsProfile.HiDef,
            PreferredBackBufferWidth = 64,
            PreferredBackBufferHeight = 64,
            SynchronizeWithVerticalRetrace = false,
        };
    }

    /// <summary>The window that nobody sees, for work that runs in <see cref="Run"/>.</summary>
    public static GameWindow Hidden => current!.Window;

    /// <summary>Runs the work on the thread of the device and waits for it; fails as it fails.</summary>
    public static void Run(Action<GraphicsDevice> work)
    {
        _ = Runner.Value;
        if (Thread.CurrentThread == Runner.Value)
        {
            work(Device());
            return;
        }
        ExceptionDispatchInfo? failure = null;
        using var done = new ManualResetEventSlim();
        Work.Add(() =>
        {
            try
            {
                work(Device());
            }
            catch (Exception e)
            {
                failure = ExceptionDispatchInfo.Capture(e);
            }
            done.Set();
        });
        done.Wait();
        failure?.Throw();
    }

    private static GraphicsDevice Device()
    {
        if (current != null) return current.GraphicsDevice;
        // SDL reads the native environment, which the runtime's own setter does not reach.
        if (!OperatingSystem.IsWindows())
        {
            SetEnvironment("SDL_VIDEODRIVER", "offscreen", 1);
            SetEnvironment("ALSOFT_DRIVERS", "null", 0);
        }
        current = new OffscreenDevice();
        current.RunOneFrame();
        return current.GraphicsDevice;
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetEnvironment(string name, string value, int overwrite);
}
