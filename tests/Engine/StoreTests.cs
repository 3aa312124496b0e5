/*
 * Checks that the store keeps its values through restarts, killed processes, full disks, damaged
 * files and locks of other programs. A test usually opens a store, closes or kills it, changes the
 * SQLite database behind its back, and opens the folder again to compare. Where a real crash or a
 * second owner is needed, a child process writes numbered frames and prints the number of each
 * frame that it has saved. The messages of the log are collected, since several tests count them.
 */
using System.Diagnostics;
using Microsoft.Data.Sqlite;

namespace Quillet.Tests;

public sealed class StoreTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quillet-store-").FullName;
    private readonly List<string> log = [];

    public StoreTests() => Log.Written += OnLog;

    public void Dispose()
    {
        Log.Written -= OnLog;
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void ValuesAreReadBackWithTheirType()
    {
        string[] texts = ["", "7", "ä — 猫 🐈", "a\0b", "line\r\nline", new('x', 100_000)];
        using (var store = new Store(folder))
        {
            store.SetInt("low", int.MinValue);
            store.SetInt("gone", 1);
            store.SetInt("now a text", 1);
            // This saves the first values. The later changes have no frame of their own, so
            // closing the store has to save them, including the new type of a key that was saved
            // as a number.
            store.EndFrame();
            store.SetText("now a text", "1");
            store.Delete("gone");
            store.Delete("never there");
            for (var i = 0; i < texts.Length; i++) store.SetText($"text {i}", texts[i]);
        }
        using (var store = new Store(folder))
        {
            Assert.Equal(int.MinValue, store.GetInt("low", 5));
            // A value of the other type counts as missing, even if its text looks like a number,
            // so the fallback is returned.
            Assert.Equal("none", store.GetText("low", "none"));
            Assert.Equal(5, store.GetInt("now a text", 5));
            Assert.Equal("1", store.GetText("now a text"));
            Assert.False(store.Has("gone"));
            for (var i = 0; i < texts.Length; i++) Assert.Equal(texts[i], store.GetText($"text {i}"));

            // The deletion and the new value are saved together, and their order matters: the
            // value must survive.
            store.DeleteAll();
            store.SetInt("first of a new life", 1);
        }
        using (var store = new Store(folder)) Assert.Equal(["first of a new life"], store.Keys);
    }

    [Fact]
    public void TheStoreCanBeSavedWhileItIsOpening()
    {
        using var store = new Store(folder);
        Assert.True(store.Save());
    }

    [Fact]
    public void AFrameWithoutChangesAllocatesNothing()
    {
        using var store = new Store(folder);
        store.SetInt("a", 1);
        // Without this, the first measured frame would still have to write the new value.
        store.Save();
        Allocations.AssertNone(() =>
        {
            // Setting the value that is already there must not count as a change.
            store.SetInt("a", store.GetInt("a"));
            store.EndFrame();
        });
    }

    [Fact]
    public void AKilledProcessLosesAtMostItsLastFrame()
    {
        var chance = new Random(1);
        // The last frame that a child has reported as saved. It is kept from run to run because
        // the children share the folder, so the stored frame may never fall below it.
        var safe = 0;
        for (var run = 0; run < 30; run++)
        {
            using var child = StartChild();
            // Half of the processes are killed while they write, the others while they start.
            if (run % 2 == 0) child.StandardOutput.ReadLine();
            Thread.Sleep(chance.Next(run % 2 == 0 ? 40 : 150));
            child.Kill();
            // The pipe still holds what the child printed before its end. If there is nothing more
            // to read, the older and lower limit stays in force.
            var savedFrames = child.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
            child.WaitForExit();
            if (savedFrames.Length > 0) safe = int.Parse(savedFrames[^1]);

            // Sometimes the next process opens the store directly after the killed one.
            if (run % 3 == 0) continue;
            using var store = new Store(folder);
            var frame = store.GetInt("frame");
            Assert.InRange(frame, safe, int.MaxValue);
            // Both values are set in the same frame, so they must be saved together or not at all.
            // Frame 0 means that nothing was saved yet, and the text is missing too.
            Assert.Equal(frame == 0 ? "" : frame.ToString(), store.GetText("frame as text"));
            // Frame i is stored under the key i % 10, so the ten keys hold the last ten frames. At
            // frame 23, these are 14 to 23, with 20 under key 0 and 14 under key 4. A mixture of
            // two saves would break the row.
            for (var i = Math.Max(frame - 9, 1); i <= frame; i++) Assert.Equal(i, store.GetInt($"every tenth {i % 10}"));
        }
        Assert.Empty(log);
    }

    [Fact]
    public void OnlyOneProcessCanOpenTheStore()
    {
        using var child = StartChild();
        // The first line shows that the child has opened the store. Without waiting for it, this
        // process could be the first to open it.
        child.StandardOutput.ReadLine();
        var error = Assert.Throws<StoreInUseException>(() => new Store(folder));
        Assert.DoesNotContain('\n', error.Message);
        child.Kill();
        child.WaitForExit();
        // The lock must end with the process that held it, even if that was killed.
        new Store(folder).Dispose();
    }

    [Fact]
    public void AFullDiskIsReportedAndWritesAreRetried()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "The test limits the size of files with a Unix shell");
        // A file that grows beyond the limit gets a signal that would end the process. With the
        // signal ignored, the write fails with an error instead, like on a full disk. "exec"
        // replaces the shell with the child, so Kill reaches the child itself.
        using var child = StartChild(shell: "trap '' XFSZ; ulimit -f 300; exec");
        var safe = "";
        while (child.StandardOutput.ReadLine() is { } line && !line.Contains("can't be written")) safe = line;
        child.Kill();
        child.WaitForExit();
        using var store = new Store(folder);
        // Frames reported before the first failure must be there. Later ones may be, if a retry
        // succeeded.
        Assert.InRange(store.GetInt("frame"), int.Parse(safe), int.MaxValue);
    }

    [Theory]
    [InlineData("noise")]
    [InlineData("noise in the middle")]
    [InlineData("half of it")]
    [InlineData("all but a corner")]
    [InlineData("nothing left")]
    public void ADamagedStoreIsMovedAsideCompletely(string damage)
    {
        // The second round needs a folder name of its own, or it would overwrite the files kept by
        // the first.
        for (var time = 1; time <= 2; time++)
        {
            using (var store = new Store(folder))
                for (var i = 0; i < 2000; i++) store.SetText($"key {i}", $"value {i}");
            var file = Path.Combine(folder, "store", "values.db");
            var bytes = File.ReadAllBytes(file);
            switch (damage)
            {
                case "noise": new Random(1).NextBytes(bytes); break;
                case "noise in the middle": new Random(1).NextBytes(bytes.AsSpan(bytes.Length / 2, 5000)); break;
                case "half of it": bytes = bytes[..(bytes.Length / 2)]; break;
                // SQLite's pages have at least 512 bytes, so without its last 212 bytes the file
                // ends within a page.
                case "all but a corner": bytes = bytes[..^212]; break;
                case "nothing left": bytes = []; break;
            }
            File.WriteAllBytes(file, bytes);
            // The write-ahead log belongs to the damaged database. If it stayed behind, SQLite
            // could find it beside the new one, so it has to move along unchanged.
            byte[] writeAheadLog = [1, 2, 3];
            var kept = Path.Combine(folder, $"store-damaged-{time}");
            File.WriteAllBytes(file + "-wal", writeAheadLog);

            using (var store = new Store(folder))
            {
                Assert.Empty(store.Keys);
                Assert.Equal(kept, store.DamagedFolder);
                store.SetInt("new", time);
            }
            Assert.Contains(kept, Assert.Single(log));
            Assert.Equal(bytes, File.ReadAllBytes(Path.Combine(kept, "values.db")));
            Assert.Equal(writeAheadLog, File.ReadAllBytes(Path.Combine(kept, "values.db-wal")));
            log.Clear();
        }
        using (var store = new Store(folder)) Assert.Equal(2, store.GetInt("new"));
    }

    [Fact]
    public void InvalidValuesAreDeletedOnce()
    {
        using (var store = new Store(folder))
            foreach (var key in new[] { "large", "broken", "bytes", "sound" }) store.SetInt(key, 7);
        // The column accepts other types than the store writes: a number above int.MaxValue
        // (2147483647), a fraction, and bytes. Only "sound" keeps a valid value.
        Execute("UPDATE entry SET value = 99999999999 WHERE key = 'large'; "
            + "UPDATE entry SET value = 1.5 WHERE key = 'broken'; "
            + "UPDATE entry SET value = x'00ff' WHERE key = 'bytes'");
        // The first opening deletes and reports the three values. The second finds nothing to
        // report, so there is a single message.
        for (var time = 0; time < 2; time++)
            using (var store = new Store(folder)) Assert.Equal(["sound"], store.Keys);
        Assert.StartsWith("3 of the player's values", Assert.Single(log));
    }

    [Fact]
    public void AStoreOfANewerVersionIsNotOpenedOrChanged()
    {
        using (var store = new Store(folder)) store.SetInt("a", 7);
        Execute("PRAGMA user_version = 2");
        using (var store = new Store(folder)) Assert.Contains("newer version", Assert.Throws<StoreException>(store.WaitUntilOpen).Message);
        // With the old version number back, the value must still be there, which shows that the
        // refused opening left it alone.
        Execute("PRAGMA user_version = 1");
        using (var store = new Store(folder)) Assert.Equal(7, store.GetInt("a"));
    }

    [Fact]
    public void AnEmptiedStoreIsReported()
    {
        new Store(folder).Dispose();
        Assert.Empty(log);
        File.WriteAllBytes(Path.Combine(folder, "store", "values.db"), []);
        // Without the write-ahead log, nothing is left from which SQLite could restore values.
        File.Delete(Path.Combine(folder, "store", "values.db-wal"));
        new Store(folder).Dispose();
        Assert.Contains("is gone", Assert.Single(log));
    }

    [Fact]
    public void AStoreLockedByAnotherProgramIsReportedSoon()
    {
        new Store(folder).Dispose();
        using var other = OpenDatabase();
        using var begin = other.CreateCommand();
        // The transaction stays open, and with it the lock, until the connection is disposed. That
        // happens after the store is disposed, since using declarations end in reverse order.
        begin.CommandText = "PRAGMA locking_mode = EXCLUSIVE; BEGIN EXCLUSIVE; DELETE FROM entry";
        begin.ExecuteNonQuery();
        using var store = new Store(folder);
        Assert.Throws<StoreInUseException>(store.WaitUntilOpen);
    }

    private SqliteConnection OpenDatabase()
    {
        // A pooled connection would keep the file open after Dispose, and with it possibly a lock
        // that disturbs the next store.
        var connection = new SqliteConnection($"Data Source={Path.Combine(folder, "store", "values.db")};Pooling=False");
        connection.Open();
        return connection;
    }

    private void Execute(string sql)
    {
        using var connection = OpenDatabase();
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    private Process StartChild(string? shell = null)
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Quillet.Store.Child");
        var start = shell is null ? new ProcessStartInfo(program, [folder])
            : new ProcessStartInfo("bash", ["-c", $"{shell} '{program}' '{folder}'"]);
        start.RedirectStandardOutput = true;
        // Otherwise the runtime maps its memory from a file, and the limit on the size of files would apply to it.
        start.Environment["DOTNET_EnableWriteXorExecute"] = "0";
        return Process.Start(start)!;
    }

    private void OnLog(LogLevel level, string text, Exception? error)
    {
        // Messages can come from other threads than that of the test.
        lock (log) log.Add(text);
    }
}
