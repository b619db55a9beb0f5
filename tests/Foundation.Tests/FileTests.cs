/*
 * Checks how storage, preferences and folder locks behave when files are damaged, blocked or
 * impossible to write. The tests work on the real disk in the folder of a TestHost: they save
 * through SStorage or Preferences, spoil the files with plain File calls, and load again. Several
 * rest on the backup that a second save leaves behind, so the number and order of saves matter.
 * Where a restart is played, a second host opens the folder of the first while that one is still
 * alive.
 */
using System.Text;
using Quill.Common;
using tern.Log;
using tern.Prefs;
using Tern.Tests;

namespace Tern.Foundation.Tests;

public sealed class FileTests
{
    [Fact]
    public void A_damaged_or_emptied_file_gives_way_to_its_backup()
    {
        using var host = new TestHost();
        var store = SStorage.Inst;
        store.SaveString("orders/one.json", "first, and longer");
        // The second save turns the first text into the backup. The two differ in length and
        // content, so the loads below show which copy was read.
        store.SaveString("orders/one.json", "second");
        Assert.Equal("second", store.LoadString("orders/one.json"));

        File.WriteAllText(store.GetPath("orders/one.json"), "");
        Assert.Equal("first, and longer", store.LoadString("orders/one.json"));
        // The file being replaced is empty here, and it must not take the place of the good
        // backup: the next load still expects the first text, not an empty one.
        store.SaveString("orders/one.json", "third");
        File.WriteAllText(store.GetPath("orders/one.json"), "gibberish");
        // The reader itself decides what is damaged: its exception on "gibberish" sends LoadFile
        // to the backup, which it then reads with the same function.
        Assert.Equal("first, and longer", store.LoadFile("orders/one.json", bytes =>
            Encoding.UTF8.GetString(bytes) is var text && text == "gibberish" ? throw new FormatException() : text));
        Assert.True(store.FileExists("orders/one.json"));
        store.SaveJson("orders/two.json", (int[])[1]);
        store.SaveJson("orders/two.json", (int[])[2]);
        // Cut short, so it is no valid JSON, and LoadJson has to go back to the [1] of the first
        // save.
        File.WriteAllText(store.GetPath("orders/two.json"), "[2");
        Assert.Equal([1], store.LoadJson<int[]>("orders/two.json")!);
        // Two loads of one.json fell back to the backup, and the log must hold exactly two
        // warnings that name it.
        Assert.Equal(2, host.Log.Lines.Count(line => line.Level == Level.WARN && line.Line.Contains("one.json", StringComparison.Ordinal)));

        // After the deletion the load must give null, so the backup may not bring the file back.
        Assert.False(store.DeleteFile("orders/one.json"));
        Assert.Null(store.LoadFile("orders/one.json"));
    }

    [Theory]
    [InlineData("../outside.dat")]
    [InlineData("levels/../../outside.dat")]
    [InlineData("/etc/hostname")]
    public void Names_that_leave_their_folder_are_refused(string name)
    {
        using var host = new TestHost();
        // The names climb out directly, climb out after going down one folder, or start at the
        // root. Both the loading of a file and the choice of a folder must refuse them.
        Assert.Throws<ArgumentException>(() => SStorage.Inst.LoadFile(name));
        Assert.Throws<ArgumentException>(() => SStorage.Inst.SetFolder(name));
    }

    [Fact]
    public void Each_server_has_its_own_folder()
    {
        using var host = new TestHost();
        SStorage.Inst.SetFolder("s1");
        SStorage.Inst.SaveString("save.dat", "one");
        SStorage.Inst.SetFolder("s2");
        // The same name was saved under s1 a moment ago, so a hit here would mean that the folders
        // share their files.
        Assert.False(SStorage.Inst.FileExists("save.dat"));
        SStorage.Inst.SetFolder("");
        SStorage.Inst.SetFolder("s1");
        Assert.Equal("one", SStorage.Inst.LoadString("save.dat"));
    }

    [Fact]
    public void Preferences_survive_a_restart_unreadable_to_others()
    {
        string folder;
        using (var first = new TestHost())
        {
            folder = first.Folder;
            var set = Preferences.GetPreferences("Global");
            set.SetInt("number", 7);
            set.SetDouble("part", 1.5);
            set.SetString("secret", "honey");
            // A null is kept as a key whose text reads back as empty, as checked below.
            set.SetString("none", null);
            set.SetBool("flag", true);
            set.Save();
            // The value has to be absent from the file as plain text.
            Assert.DoesNotContain("honey", File.ReadAllText(Path.Combine(folder, "preferences.json")));
            // Unix file modes do not exist on Windows, where the call throws. Elsewhere only the
            // owner may read and write the key.
            if (!OperatingSystem.IsWindows())
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(folder, "preferences.key")));

            // Opened inside the block of the first host, so it reads the folder before that host
            // is disposed.
            using var second = new TestHost(data: folder);
            set = Preferences.GetPreferences("Global");
            Assert.Equal(7, set.GetInt("number"));
            Assert.Equal(1.5, set.GetDouble("part"));
            Assert.Equal("honey", set.GetString("secret"));
            Assert.Equal("", set.GetString("none"));
            // The flag was stored as a bool; asked for as an int it gives the default that was
            // passed, 5, and does not throw.
            Assert.Equal(5, set.GetInt("flag", 5));
            Assert.Single(second.Log.Errors);
            set.Delete();
            Assert.False(set.ContainsKey("number"));
        }
    }

    [Fact]
    public void A_setting_outlives_its_damaged_key_and_an_unusable_file()
    {
        using var first = new TestHost();
        Preferences.GetPreferences("Global").SetString("cuid", "me");
        Preferences.SaveAll();
        // The second save is needed for the backups: the main file then holds both settings, and
        // the copy from the first save still holds "cuid".
        Preferences.GetPreferences("Global").SetString("more", "than once");
        Preferences.SaveAll();
        var path = Path.Combine(first.Folder, "preferences");
        var key = File.ReadAllText(path + ".key");
        // Swaps the first character for one that surely differs: x becomes y, and anything else
        // becomes x.
        File.WriteAllText(path + ".key", (key[0] == 'x' ? 'y' : 'x') + key[1..]);
        File.Delete(path + ".json");
        // A folder under the name of the file cannot be read as a file, so "me" has to come from
        // the backup.
        Directory.CreateDirectory(path + ".json");

        using var second = new TestHost(data: first.Folder);
        Assert.Equal("me", Preferences.GetPreferences("Global").GetString("cuid"));
        Preferences.GetPreferences("Global").SetString("more", "again");
        Preferences.SaveAll();
        // File.Exists is false for a folder, so this holds only if the save cleared the folder
        // away and wrote a real file.
        Assert.True(File.Exists(path + ".json"));
    }

    [Fact]
    public void Where_nothing_can_be_written_settings_last_until_the_end()
    {
        using var outer = new TestHost();
        File.WriteAllText(Path.Combine(outer.Folder, "file"), "no folder");
        // The data folder would lie beneath a plain file, so it cannot be created.
        var host = new SHost(new SHostSettings { Folders = new SFolders(outer.Folder, Path.Combine(outer.Folder, "file", "Tern")), Log = outer.Log });
        using var scope = host.Loop.Enter();
        using var free = new FolderLock(host.Folders.Data);
        SStorage.Inst.SetFolder("s1");
        Preferences.GetPreferences("Global").SetString("cuid", "me");
        // Must not throw although nothing reaches the disk; the value is then read from memory.
        // SaveString at the end does report the failure to its caller.
        Preferences.SaveAll();
        Assert.Equal("me", Preferences.GetPreferences("Global").GetString("cuid"));
        // A lock that cannot be made must not be taken for one that another game holds.
        Assert.False(free.IsHeldElsewhere);
        Assert.ThrowsAny<IOException>(() => SStorage.Inst.SaveString("save.dat", "one"));
    }

    [Fact]
    public void What_stands_in_the_place_of_a_file_is_moved_away_and_never_over_another()
    {
        using var host = new TestHost();
        var store = SStorage.Inst;
        var path = store.GetPath("save.dat");
        // Three things that can stand in the way: a file with useless content, a folder, and a
        // link that leads nowhere.
        foreach (var block in (Action[])[() => File.WriteAllText(path, "junk"), () => Directory.CreateDirectory(path), Dangle])
        {
            block();
            // The reader gives null for whatever it gets, which marks the content as unusable, and
            // the load ends in null.
            Assert.Null(store.LoadFile<string>("save.dat", static _ => null));
            store.SaveString("save.dat", "good");
            Assert.Equal("good", store.LoadString("save.dat"));
            // Clears the path for the next obstacle, which could not be laid over the good file.
            File.Delete(path);
        }
        // The second and third find the name taken and get a number, so the junk from the first
        // round is still there.
        Assert.Equal("junk", File.ReadAllText(path + ".damaged"));
        Assert.True(Directory.Exists(path + ".damaged2"));
        // LinkTarget reads the link itself, so it is set even though the target does not exist.
        Assert.NotNull(new FileInfo(path + ".damaged3").LinkTarget);
        Assert.True(store.IsLost("save.dat"));

        void Dangle() => File.CreateSymbolicLink(path, Path.Combine(host.Folder, "nowhere"));
    }

    [Fact]
    public void A_folder_belongs_to_one_game_at_a_time()
    {
        using var host = new TestHost();
        using (var first = new FolderLock(host.Folder))
        using (var second = new FolderLock(host.Folder))
            Assert.Equal((false, true), (first.IsHeldElsewhere, second.IsHeldElsewhere));
        // Both locks are disposed by now, so a new one must get the folder.
        using var third = new FolderLock(host.Folder);
        Assert.False(third.IsHeldElsewhere);
    }
}
