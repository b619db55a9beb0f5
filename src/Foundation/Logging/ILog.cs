namespace tern.Log;

public enum Level
{
    ALL = 0,
    DEBUG = 1,
    INFO = 2,
    WARN = 3,
    ERROR = 4,
    FATAL = 5,
    OFF = 6,
}

/// <summary>
/// The named logger of one class. Writing always writes; the threshold only answers the Is…Enabled questions, for
/// callers whose message costs something to build.
/// </summary>
public interface ILog
{
    void Debug(object? message);
    void Debug(object? message, Exception exception);
    void DebugFormat(string format, params object?[] args);

    void Info(object? message);
    void Info(object? message, Exception exception);
    void InfoFormat(string format, params object?[] args);

    void Warn(object? message);
    void Warn(object? message, Exception exception);
    void WarnFormat(string format, params object?[] args);

    void Error(object? message);
    void Error(object? message, Exception exception);
    void ErrorFormat(string format, params object?[] args);

    void Fatal(object? message);
    void Fatal(object? message, Exception exception);
    void FatalFormat(string format, params object?[] args);

    bool IsDebugEnabled { get; }
    bool IsInfoEnabled { get; }
    bool IsWarnEnabled { get; }
    bool IsErrorEnabled { get; }
    bool IsFatalEnabled { get; }
}

public interface ILogFactory
{
    ILog GetLogger();
    ILog GetLogger(Type type);
    ILog GetLogger(string name);
}
