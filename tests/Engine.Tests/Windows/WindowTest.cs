/*
 * Gives window tests a host that moves only when the test asks, and windows that write down what
 * happens to them. A test builds windows with Make, shows them through Manager, lets time go by
 * with Pass or Run, and then compares Notes or the text from Stack. The windows of one test share
 * the Notes list, so its order is the order of events across them. A window with a layout needs
 * AddLayouts to have been called first.
 */
using System.IO.Compression;
using System.Text;
using Quill.UI;
using Tern.Engine.Ui;
using Tern.Tests;

namespace Tern.Engine.Tests;

/// <summary>A host whose frames the test drives, and windows that note what happens to them.</summary>
public abstract class WindowTest : IDisposable
{
    private readonly TestHost game = new();

    protected List<string> Notes { get; } = [];

    protected static SGlobalWindowManager Manager => SGlobalWindowManager.Instance;

    public void Dispose()
    {
        game.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Loads layouts as the package "Test".</summary>
    protected static void AddLayouts(string layouts)
    {
        using var packed = new MemoryStream();
        // The deflate stream must be closed before the bytes are taken, since closing writes its
        // last block; ToArray still works on the memory stream that is closed along with it.
        using (var stream = new DeflateStream(packed, CompressionLevel.Fastest))
            stream.Write(Encoding.UTF8.GetBytes($"<package>{layouts}</package>"));
        UiPackages.Current.Add("Test", packed.ToArray());
    }

    /// <summary>
    /// Frames of a tenth of a second, so Pass(10) moves the clock by one second.
    /// </summary>
    protected void Pass(int frames) => game.Frames(frames, 0.1);

    protected T Run<T>(Func<Task<T>> work) => game.Run(work);

    protected Window Make(string name, SWindowType type = SWindowType.FULL, int priority = 0) =>
        new(Notes, type) { Name = name, WindowPriority = priority };

    /// <summary>The names of the windows on the screen, from the top; the active one with a star.</summary>
    protected static string Stack()
    {
        var names = Manager.Find(true).Select(window => window.Name + (window.Activated ? "*" : ""));
        return string.Join(' ', names);
    }

    protected sealed class Window : SWindow
    {
        private readonly List<string> notes;

        public Window(List<string> notes, SWindowType type)
        {
            this.notes = notes;
            WindowType = type;
            // Subscribed in the constructor, so changes of state fall into the same list as the
            // hooks and can be checked against them in order.
            StateChanged += (_, change) => notes.Add(change.State.ToString());
            VisibilityChanged += (_, _) => notes.Add("VisibilityChanged");
        }

        /// <summary>Without a layout the window has no content.</summary>
        public string Layout { get; init; } = "";

        public override string UIPackageName => Layout.Length > 0 ? "Test" : "";

        public override string UIName => Layout;

        public override SWindowType WindowType { get; }

        /// <summary>The hook that fails.</summary>
        public string? Fault { get; init; }

        protected override void OnBeforeShow() => Note(nameof(OnBeforeShow));

        protected override void OnShow() => Note(nameof(OnShow));

        protected override void OnActivate() => Note(nameof(OnActivate));

        protected override void OnPassivate() => Note(nameof(OnPassivate));

        protected override void OnBeforeClose() => Note(nameof(OnBeforeClose));

        protected override void OnClose() => Note(nameof(OnClose));

        protected override void OnDismiss() => Note(nameof(OnDismiss));

        private void Note(string hook)
        {
            // Noted before the throw, so a failing hook still shows in the list.
            notes.Add(hook);
            if (hook == Fault) throw new InvalidOperationException("A fault of the screen.");
        }
    }
}
