using System.Security.Cryptography;
using Quillet.Tests.Service;
using Quillet.Tools.Patches;

namespace Quillet.Tests;

/// <summary>The program itself with patches that do harm: ./test -explicit only -class "*HarmfulPatchTests"</summary>
public sealed class HarmfulPatchTests : IDisposable
{
    private const string Good = """
        public static class Fix
        {
            [Replaces(typeof(SkillData), nameof(SkillData.NormalHintCost))]
            public static int Price(SkillData skills) => 40;
        }
        """;

    private static readonly ECDsa key = PatchSignature.CreateKeyPair();
    private readonly string folder = Directory.CreateTempSubdirectory("quillet-harmful-").FullName;

    public HarmfulPatchTests()
    {
        PatchedContent.Create(folder, Convert.ToBase64String(key.ExportSubjectPublicKeyInfo()));
        // The program looks for its content beside itself.
        Copy(Path.GetDirectoryName(typeof(Boot).Assembly.Location)!, folder);
    }

    public static TheoryData<string> Names => [.. Patches.Keys];
    private static readonly Dictionary<string, Func<byte[]>> Patches = new()
    {
        ["good"] = static () => Signed(Good),
        ["one byte changed"] = static () =>
        {
            var patch = Signed(Good);
            patch[^100] ^= 1;
            return patch;
        },
        ["signed by another key"] = static () =>
        {
            using var other = PatchSignature.CreateKeyPair();
            return PatchSignature.Sign(other, "1.0.0", PatchTool.Compile(Good));
        },
        ["for another version"] = static () => PatchSignature.Sign(key, "1.0.1", PatchTool.Compile(Good)),
        ["for a method that isn't there"] = static () => Signed(Good.Replace("nameof(SkillData.NormalHintCost)", "\"NoSuchThing\"")),
        ["throws in each frame"] = static () => Signed(InPlaceOf("StartApp", "OnUpdate", "void", "StartApp app", "throw new InvalidOperationException()")),
        ["throws while the game starts"] = static () => Signed(InPlaceOf("Preload", "Init", "void", "", "throw new InvalidOperationException()")),
        ["never gets on"] = static () => Signed(InPlaceOf("Main", "StartLoading", "void", "Main main", "Log.Info(\"\")")),
        ["ends the process"] = static () => Signed(InPlaceOf("AppConfig", "Init", "void", "", "Environment.Exit(3)")),
        ["ends it as soon as it is loaded"] = static () => Signed(
            Good + "class End { [System.Runtime.CompilerServices.ModuleInitializer] internal static void Now() => Environment.FailFast(\"\"); }"),
    };

    /// <summary>Three starts in a row: the second one reaches the title at the latest, and so does the third.</summary>
    [Theory(Explicit = true), MemberData(nameof(Names))]
    public void TheGameReachesTheTitle(string name)
    {
        var data = Directory.CreateDirectory(Path.Combine(folder, "data")).FullName;
        SafeFile.Write(Path.Combine(data, "IFix", "1.0.0.bytes"), Patches[name]());
        bool[] reached = [Start(data), Start(data), Start(data)];
        TestContext.Current.TestOutputHelper!.WriteLine($"{name}: {string.Join(", ", reached.Select(static one => one ? "title" : "not"))}");
        Assert.Equal([true, true], reached[1..]);
    }

    /// <summary>Each start finds another patch at the server, and most are killed before, while or after it comes. None is ever there by half.</summary>
    [Fact(Explicit = true)]
    public async Task AKilledStartLeavesAWholePatchOrNone()
    {
        using var server = new ServerProcess(Path.Combine(Content.ContentTests.Root, "content", "service"), Path.Combine(folder, "server"));
        await server.Start();
        var (data, chance) = (Directory.CreateDirectory(Path.Combine(folder, "data")).FullName, new Random(1));
        var offered = Path.Combine(folder, "server", "files", "Android", "Release", "1.0.0", "GameLogic.patch.bytes");
        var stored = Path.Combine(data, "IFix", "1.0.0.bytes");
        byte[][] patches = [Signed(Good), Signed(Good.Replace("40", "30"))];
        var (came, longest) = (0, 0L);
        for (var kill = 0; kill < 60; kill++)
        {
            var before = Print(stored);
            SafeFile.Write(offered, patches[kill % 2]);
            // The first one shows how long a start takes now.
            var clock = System.Diagnostics.Stopwatch.StartNew();
            using var game = new GameProcess(data, "idle:60", ["--service", server.Address], folder);
            while (kill == 0 && !File.Exists(stored)) await Task.Delay(10, TestContext.Current.CancellationToken);
            if (kill == 0) longest = clock.ElapsedMilliseconds * 3 / 2;
            else game.WaitForExit(TimeSpan.FromMilliseconds(chance.NextInt64(longest)));
            Assert.True(game.Kill());
            var after = Print(stored);
            Assert.True(after == before || after == Print(offered));
            if (after != before) came++;
        }
        Assert.True(Start(data));
        TestContext.Current.TestOutputHelper!.WriteLine($"{came} of 60 had come");
        Assert.InRange(came, 5, 59);

        static string Print(string file) => File.Exists(file) ? Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(file))) : "";
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private static byte[] Signed(string source) => PatchSignature.Sign(key, "1.0.0", PatchTool.Compile(source));

    private static string InPlaceOf(string owner, string name, string type, string taken, string body) =>
        $"public static class Fix {{ [Replaces(typeof({owner}), \"{name}\")] public static {type} Harm({taken}) => {body}; }}";

    /// <summary>Whether the title could be clicked.</summary>
    private bool Start(string data)
    {
        using var game = new GameProcess(data, "start", [], folder);
        var told = game.Output.ReadToEnd();
        game.WaitForExit(TimeSpan.FromMinutes(1));
        TestContext.Current.TestOutputHelper!.WriteLine(
            game.ErrorOutput.Split('\n').FirstOrDefault(static line => !line.StartsWith("There is no screen")) ?? "");
        return told.Contains("can be swiped") || told.Contains("can be clicked");
    }

    private static void Copy(string from, string to)
    {
        foreach (var path in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(to, Path.GetRelativePath(from, path));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(path, copy);
        }
    }
}
