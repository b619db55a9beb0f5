using System.Globalization;
using Quill.Common;

namespace tern.Log;

public class LogImpl(string name, DefaultLogFactory factory) : ILog
{
    public virtual string Format(object? message, string level) =>
        string.Format(CultureInfo.InvariantCulture, "{0:yyyy-MM-dd HH:mm:ss.fff} [{1}] {2} - {3}", Now(), level, name, message);

    public virtual void Debug(object? message) => Write(Level.DEBUG, message);
    public virtual void Debug(object? message, Exception exception) => Debug(With(message, exception));
    public virtual void DebugFormat(string format, params object?[] args)
    {
        if (!IsSilent) Debug(Fill(format, args));
    }

    public virtual void Info(object? message) => Write(Level.INFO, message);
    public virtual void Info(object? message, Exception exception) => Info(With(message, exception));
    public virtual void InfoFormat(string format, params object?[] args)
    {
        if (!IsSilent) Info(Fill(format, args));
    }

    public virtual void Warn(object? message) => Write(Level.WARN, message);
    public virtual void Warn(object? message, Exception exception) => Warn(With(message, exception));
    public virtual void WarnFormat(string format, params object?[] args)
    {
        if (!IsSilent) Warn(Fill(format, args));
    }

    public virtual void Error(object? message) => Write(Level.ERROR, message);
    public virtual void Error(object? message, Exception exception) => Error(With(message, exception));
    public virtual void ErrorFormat(string format, params object?[] args)
    {
        if (!IsSilent) Error(Fill(format, args));
    }

    public virtual void Fatal(object? message) => Write(Level.FATAL, message);
    public virtual void Fatal(object? message, Exception exception) => Fatal(With(message, exception));
    public virtual void FatalFormat(string format, params object?[] args)
    {
        if (!IsSilent) Fatal(Fill(format, args));
    }

    public virtual bool IsDebugEnabled => IsEnabled(Level.DEBUG);
    public virtual bool IsInfoEnabled => IsEnabled(Level.INFO);
    public virtual bool IsWarnEnabled => IsEnabled(Level.WARN);
    public virtual bool IsErrorEnabled => IsEnabled(Level.ERROR);
    public virtual bool IsFatalEnabled => IsEnabled(Level.FATAL);

    /// <summary>A host that keeps no log of its simulated plays shall not pay for their lines either.</summary>
    private bool IsSilent => factory.InEngine && SHost.CurrentOrNone?.Log == SHostLog.None;

    public bool IsEnabled(Level level) => level >= factory.Level && !IsSilent && !(factory.InEngine && level < SHost.CurrentOrNone?.LogLevel);

    private static DateTime Now() =>
        (SHost.CurrentOrNone?.Clock ?? TimeProvider.System).GetLocalNow().DateTime;

    private static string With(object? message, Exception exception) =>
        string.Format(CultureInfo.InvariantCulture, "{0} Exception:{1}", message, exception);

    private static string Fill(string format, object?[] args) =>
        string.Format(CultureInfo.InvariantCulture, format, args);

    private void Write(Level level, object? message)
    {
        if (IsSilent) return;
        var log = factory.InEngine ? SHost.CurrentOrNone?.Log : null;
        var line = Format(message, level.ToString());
        if (log != null) log.Write(level, line);
        else Console.WriteLine(line);
    }
}
