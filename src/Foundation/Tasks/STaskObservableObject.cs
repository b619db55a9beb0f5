/*
 * Joins property notices with waits that one call to CancelTask ends. Setters of derived models go
 * through Set, which compares, announces, stores and announces again. The waits take their token
 * from CancelSource, as in STaskBase, but cancelImmediately is false here unless the caller asks
 * for it.
 */
using System.Collections.Concurrent;
using System.ComponentModel;
using System.Runtime.CompilerServices;
using CommunityToolkit.Mvvm.ComponentModel;

namespace Quill.Common;

/// <summary>Base of observable objects whose waits end when they do.</summary>
public abstract class STaskObservableObject : ObservableObject
{
    // What a level tells in the middle of play costs no memory.
    private static readonly ConcurrentDictionary<string, (PropertyChangingEventArgs Before, PropertyChangedEventArgs After)> Notices = new();

    /// <summary>
    /// A struct that changes itself; as a readonly field it would lose its source.
    /// </summary>
    private SWaits waits;

    public CancellationTokenSource CancelSource => waits.Source;

    public void CancelTask() => waits.Cancel();

    public Task Delay(int millisecondsDelay, bool ignoreTimeScale = false,
        EFrameTiming delayTiming = EFrameTiming.Update, bool cancelImmediately = false) =>
        SWaits.Delay(millisecondsDelay, delayTiming, CancelSource.Token, cancelImmediately);

    public Task DelayFrame(int delayFrameCount, EFrameTiming delayTiming = EFrameTiming.Update,
        bool cancelImmediately = false) =>
        SHost.Current.Loop.DelayFrame(delayFrameCount, delayTiming, CancelSource.Token, cancelImmediately);

    public Task WaitUntil(Func<bool> predicate, EFrameTiming timing = EFrameTiming.Update,
        bool cancelImmediately = false) =>
        SHost.Current.Loop.WaitUntil(predicate, timing, CancelSource.Token, cancelImmediately);

    public Task WaitForEndOfFrame(bool cancelImmediately = false) =>
        SHost.Current.Loop.DelayFrame(0, EFrameTiming.EndOfFrame, CancelSource.Token, cancelImmediately);

    /// <summary>Stores a value and tells of it when it is another one.</summary>
    protected bool Set<T>(ref T field, T value, [CallerMemberName] string name = "")
    {
        // Storing 5 over 5 returns false and raises no event.
        if (EqualityComparer<T>.Default.Equals(field, value)) return false;
        // The pair depends on the property name alone, so models of different types share it and
        // it is built on the first change.
        var (before, after) = Notices.GetOrAdd(name, static name => (new(name), new(name)));
        // Raised before the store, so listeners still read the old value; those of
        // OnPropertyChanged read the new one.
        OnPropertyChanging(before);
        field = value;
        OnPropertyChanged(after);
        return true;
    }
}
