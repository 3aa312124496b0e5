/*
 * Runs the game as a separate process with patches that are altered, wrongly signed or made to
 * crash it, and checks that it recovers. The constructor builds a temporary folder with the
 * changed content and a copy of the program, so the started game verifies patches against the test
 * key. One test writes a patch straight into the data folder and calls Start three times on it, so
 * each start meets what the one before left. The other kills the game around downloads from a
 * server process and compares hashes of the stored file.
 */
using System.Diagnostics;
using System.Security.Cryptography;
using Quillet.Tests.Service;
using Quillet.Tools.Patches;

namespace Quillet.Tests;

/// <summary>The game runs as a process of its own with harmful patches: ./test -explicit only -class "*HarmfulPatchTests"</summary>
public sealed class HarmfulPatchTests : IDisposable
{
    /// <summary>
    /// Also the template for other patches: string.Replace swaps the nameof expression or the 40,
    /// and returns the text unchanged if it finds nothing. Keep both spellings, or those cases
    /// silently become good patches.
    /// </summary>
    private const string GoodPatch = """
        public static class Fix
        {
            [Replaces(typeof(SkillData), nameof(SkillData.NormalHintCost))]
            public static int Price(SkillData skills) => 40;
        }
        """;

    private static readonly ECDsa key = PatchSignature.CreateKeyPair();
    /// <summary>
    /// xunit creates an instance for each test case, so no patch meets the data folder of another.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("quillet-harmful-").FullName;

    public HarmfulPatchTests()
    {
        PatchedContent.Create(folder, Convert.ToBase64String(key.ExportSubjectPublicKeyInfo()));
        // The program must be in the folder of the changed content, as it looks for it there.
        CopyFolder(Path.GetDirectoryName(typeof(Boot).Assembly.Location)!, folder);
    }

    public static TheoryData<string> PatchNames => [.. Patches.Keys];
    /// <summary>
    /// The values are functions, so a patch is compiled only when its own case runs.
    /// </summary>
    private static readonly Dictionary<string, Func<byte[]>> Patches = new()
    {
        ["good"] = static () => CompileAndSign(GoodPatch),
        ["one byte changed"] = static () =>
        {
            var patch = CompileAndSign(GoodPatch);
            // Flips the lowest bit of the hundredth byte from the end. This comes after signing,
            // and the length stays the same.
            patch[^100] ^= 1;
            return patch;
        },
        ["signed by another key"] = static () =>
        {
            using var other = PatchSignature.CreateKeyPair();
            return PatchSignature.Sign(other, "1.0.0", PatchTool.Compile(GoodPatch));
        },
        ["for another version"] = static () => PatchSignature.Sign(key, "1.0.1", PatchTool.Compile(GoodPatch)),
        ["for a method that isn't there"] = static () => CompileAndSign(GoodPatch.Replace("nameof(SkillData.NormalHintCost)", "\"NoSuchThing\"")),
        ["throws in each frame"] = static () => CompileAndSign(
            ReplaceMethod("StartApp", "OnUpdate", "void", "StartApp app", "throw new InvalidOperationException()")),
        ["throws while the game starts"] = static () => CompileAndSign(ReplaceMethod("Preload", "Init", "void", "", "throw new InvalidOperationException()")),
        ["never gets on"] = static () => CompileAndSign(ReplaceMethod("Main", "StartLoading", "void", "Main main", "Log.Info(\"\")")),
        ["ends the process"] = static () => CompileAndSign(ReplaceMethod("AppConfig", "Init", "void", "", "Environment.Exit(3)")),
        ["ends it as soon as it is loaded"] = static () => CompileAndSign(
            GoodPatch + "class End { [System.Runtime.CompilerServices.ModuleInitializer] internal static void Now() => Environment.FailFast(\"\"); }"),
    };

    /// <summary>The game is started three times. The second and the third start must reach the title.</summary>
    [Theory(Explicit = true), MemberData(nameof(PatchNames))]
    public void GameReachesTheTitleDespiteAHarmfulPatch(string name)
    {
        var data = Directory.CreateDirectory(Path.Combine(folder, "data")).FullName;
        SafeFile.Write(Path.Combine(data, "IFix", "1.0.0.bytes"), Patches[name]());
        // The elements are evaluated from left to right, so the starts run one after another on
        // the same data.
        bool[] reachesTitle = [Start(data), Start(data), Start(data)];
        TestContext.Current.TestOutputHelper!.WriteLine($"{name}: {string.Join(", ", reachesTitle.Select(static isReached => isReached ? "title" : "not"))}");
        // The first start may fail, as the game may only learn from it that the patch is harmful:
        // false, true, true passes, but true, false, true doesn't.
        Assert.Equal([true, true], reachesTitle[1..]);
    }

    /// <summary>
    /// At each start the server has another patch, and the game is killed before, during or after its download. The stored patch must be complete.
    /// </summary>
    [Fact(Explicit = true)]
    public async Task KilledDownloadLeavesACompletePatchOrNone()
    {
        using var server = new ServerProcess(Path.Combine(Content.ContentTests.Root, "content", "service"), Path.Combine(folder, "server"));
        await server.Start();
        var data = Directory.CreateDirectory(Path.Combine(folder, "data")).FullName;
        var random = new Random(1);
        var serverFile = Path.Combine(folder, "server", "files", "Android", "Release", "1.0.0", "GameLogic.patch.bytes");
        var storedFile = Path.Combine(data, "IFix", "1.0.0.bytes");
        // The two alternate on the server, so a completed download changes the hash of the stored
        // file if that held the other patch.
        byte[][] patches = [CompileAndSign(GoodPatch), CompileAndSign(GoodPatch.Replace("40", "30"))];
        var downloaded = 0;
        var maxMilliseconds = 0L;
        for (var kill = 0; kill < 60; kill++)
        {
            var before = GetHash(storedFile);
            SafeFile.Write(serverFile, patches[kill % 2]);
            // The first start measures how long the download takes on this computer.
            var clock = Stopwatch.StartNew();
            using var game = new GameProcess(data, "idle:60", ["--service", server.Address], folder);
            while (kill == 0 && !File.Exists(storedFile)) await Task.Delay(10, TestContext.Current.CancellationToken);
            // Later games are killed at a random moment within one and a half times the measured
            // duration: after 2000 ms for the first, between 0 and 2999 ms.
            if (kill == 0) maxMilliseconds = clock.ElapsedMilliseconds * 3 / 2;
            else game.WaitForExit(TimeSpan.FromMilliseconds(random.NextInt64(maxMilliseconds)));
            Assert.True(game.Kill());
            var after = GetHash(storedFile);
            // A partly written file would have neither the old hash nor that of the server's
            // patch.
            Assert.True(after == before || after == GetHash(serverFile));
            if (after != before) downloaded++;
        }
        Assert.True(Start(data));
        TestContext.Current.TestOutputHelper!.WriteLine($"{downloaded} of 60 were downloaded");
        // The kills must have hit both sides: at least 5 starts stored a new patch, and at least
        // one was killed before it did.
        Assert.InRange(downloaded, 5, 59);

        static string GetHash(string file) => File.Exists(file) ? Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(file))) : "";
    }

    /// <summary>
    /// The content in the folder is mostly symbolic links. A recursive delete removes the links and
    /// leaves the shipped files they point to.
    /// </summary>
    public void Dispose() => Directory.Delete(folder, recursive: true);

    private static byte[] CompileAndSign(string source) => PatchSignature.Sign(key, "1.0.0", PatchTool.Compile(source));

    /// <summary>Returns the source of a patch that replaces a method.</summary>
    private static string ReplaceMethod(string type, string name, string returnType, string parameters, string body) =>
        $"public static class Fix {{ [Replaces(typeof({type}), \"{name}\")] public static {returnType} Harm({parameters}) => {body}; }}";

    /// <summary>Starts the game, and returns whether it reached the title or a level.</summary>
    private bool Start(string data)
    {
        using var game = new GameProcess(data, "start", [], folder);
        // Reads until the game closes its output, and only then waits for its exit, so a full
        // output buffer can't hold the game up.
        var output = game.Output.ReadToEnd();
        game.WaitForExit(TimeSpan.FromMinutes(1));
        TestContext.Current.TestOutputHelper!.WriteLine(
            game.ErrorOutput.Split('\n').FirstOrDefault(static line => !line.StartsWith("There is no screen")) ?? "");
        return output.Contains("can be swiped") || output.Contains("can be clicked");
    }

    private static void CopyFolder(string from, string to)
    {
        foreach (var path in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(to, Path.GetRelativePath(from, path));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            // Copying without overwriting throws if the file exists, so the program's folder must
            // not hold a file that the created content already has.
            File.Copy(path, copy);
        }
    }
}
