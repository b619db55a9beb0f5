using System.Windows.Input;

namespace Tern.Engine.Ui;

/// <summary>
/// What a press does: one run at a time, during which every button of the command is busy. A failure is logged
/// and told to the player, and the command can be used again afterwards, whatever happened.
/// </summary>
public sealed class UiCommand(Func<Task> run, UiGate? gate = null) : ICommand
{
    /// <summary>Milliseconds in which a second press means the same as the first, as on desktops. A command that goes on for as long does it once.</summary>
    public const int DoublePress = 500;

    private static readonly ILog logger = LogManager.GetLogger(typeof(UiCommand));
    private readonly UiGate gate = gate ?? new UiGate();
    private bool allowed = true;

    public UiCommand(Action run, UiGate? gate = null) : this(() =>
    {
        run();
        return Task.CompletedTask;
    }, gate)
    {
    }

    public event EventHandler? CanExecuteChanged
    {
        add => gate.Changed += value;
        remove => gate.Changed -= value;
    }

    /// <summary>Whether the command may run at all.</summary>
    public bool IsAllowed
    {
        get => allowed;
        set
        {
            if (allowed == value) return;
            allowed = value;
            gate.Tell();
        }
    }

    /// <summary>
    /// It takes something from the player, or cannot be taken back. Its buttons hear only who has had time to read them, wherever they
    /// come up: see <see cref="UiGlance"/>.
    /// </summary>
    public bool MustBeRead { get; init; }

    /// <summary>It runs, or another one that excludes it.</summary>
    public bool IsBusy => gate.IsBusy;

    public bool CanExecute(object? parameter) => allowed && !IsBusy;

    public void Execute(object? parameter) => Run().Forget();

    public async Task Run()
    {
        if (!CanExecute(null)) return;
        gate.Set(true);
        try
        {
            await run();
        }
        catch (OperationCanceledException)
        {
            // The screen went away under the work.
        }
        catch (Exception e)
        {
            logger.Error("A command failed.", e);
            UiRoot.Current.TellFailure?.Invoke(e);
        }
        finally
        {
            gate.Set(false);
        }
    }
}

/// <summary>Shared by commands that exclude each other.</summary>
public sealed class UiGate
{
    internal event EventHandler? Changed;

    public bool IsBusy { get; private set; }

    internal void Set(bool busy)
    {
        if (IsBusy == busy) return;
        IsBusy = busy;
        Tell();
    }

    internal void Tell() => Changed?.Invoke(this, EventArgs.Empty);
}
