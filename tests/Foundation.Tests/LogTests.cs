/*
 * Checks the text of log lines, what the level of a logger factory does, and how LogFile handles
 * its space and its place. The first two tests write through loggers and read the lines from the
 * log of the TestHost. The last one works on real files, and compares the temporary folder before
 * and after to find where a homeless log went.
 */
using Quill.Common;
using tern.Log;
using Tern.Tests;

namespace Tern.Foundation.Tests;

public sealed class LogTests
{
    [Fact]
    public void A_line_tells_time_level_class_and_failure()
    {
        using var host = new TestHost();
        var log = LogManager.GetLogger(typeof(Named<int>));
        // Loggers are kept by type, so a second request gives the same object.
        Assert.Same(log, LogManager.GetLogger(typeof(Named<int>)));
        log.WarnFormat("{0:0.0} left", 1.5);
        log.Fatal("stop", new InvalidOperationException("why"));
        Assert.Equal((Level.WARN, "2026-03-04 12:00:00.000 [WARN] Named - 1.5 left"), host.Log.Lines[0]);
        // The warning above does not count among the errors, and the name appears without the type
        // parameter.
        Assert.EndsWith("[FATAL] Named - stop Exception:System.InvalidOperationException: why", Assert.Single(host.Log.Errors));
    }

    [Fact]
    public void The_threshold_answers_questions_and_drops_no_line()
    {
        using var host = new TestHost();
        var factory = new DefaultLogFactory { Level = Level.WARN };
        var log = factory.GetLogger("own");
        Assert.Equal([false, false, true, true, true],
            new[] { log.IsDebugEnabled, log.IsInfoEnabled, log.IsWarnEnabled, log.IsErrorEnabled, log.IsFatalEnabled });
        // Acts on the logger already handed out. The level only changes the answers of the
        // Is...Enabled properties; the debug line is written even at OFF.
        factory.Level = Level.OFF;
        Assert.False(log.IsFatalEnabled);
        log.Debug("still written");
        Assert.Single(host.Log.Lines);
    }

    [Fact]
    public void The_file_tells_players_faults_makes_room_for_itself_and_finds_a_place_where_its_own_is_taken()
    {
        using var host = new TestHost();
        var path = Path.Combine(host.Folder, "new", "log.txt");
        // The limit is compared with what the file already holds. The first line takes 16 bytes,
        // below 20, so the second joins it; at 33 the file becomes the .old one, and the third
        // line starts a new file.
        using (var log = new LogFile(Path.GetDirectoryName(path)!, mostBytes: 20))
        {
            log.Write(Level.DEBUG, "nobody needs it");
            foreach (var line in (string[])["the first fault", "the second fault", "the third fault"]) log.Write(Level.ERROR, line);
        }
        Assert.Equal(("the third fault\n", "the first fault\nthe second fault\n"), (Read(path), Read(path + ".old")));

        // A file in place of the folder above: none can be made.
        var before = Elsewhere();
        using (var log = new LogFile(Path.Combine(path, "folder"))) log.Write(Level.ERROR, "nothing can be written");
        // Taking away the folders seen before leaves the one that this log made.
        var other = Assert.Single(Elsewhere().Except(before));
        Assert.Equal("nothing can be written\n", Read(Path.Combine(other, "log.txt")));
        Directory.Delete(other, true);

        static string[] Elsewhere() => [.. Directory.GetDirectories(Path.GetTempPath(), "tern-*").Where(static folder => File.Exists(Path.Combine(folder, "log.txt")))];

        static string Read(string file) => File.ReadAllText(file).ReplaceLineEndings("\n");
    }

    private sealed class Named<T>;
}
