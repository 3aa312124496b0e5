using System.Net;
using System.Security.Cryptography;
using Newtonsoft.Json.Linq;
using Quillet.Service;
using Quillet.Tools.Patches;

namespace Quillet.Tests;

/// <summary>Patches that replace methods of the running game.</summary>
public class PatchTests : GameTest
{
    private const string Address = "/files/Android/Release/1.0.0/" + IFixMgr.patchName;

    private static readonly ECDsa key = PatchSignature.CreateKeyPair();

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-patched-").FullName;

    protected override StageOptions Options => base.Options with { ContentFolder = Content };

    /// <summary>Asked for before this test's own constructor.</summary>
    private string Content => field ??= PatchedContent.Create(folder, Convert.ToBase64String(key.ExportSubjectPublicKeyInfo()));

    private static int Price => AppFacade.Instance.GetDataManager.SkillData.NormalHintCost;
    private static bool IsPatched => Stage.Persistent.FindDeep<PatchHolder>() is not null;
    private static string Stored => IFixMgr.filepath + "1.0.0.bytes";
    private static string Tried => IFixMgr.filepath + "1.0.0.tried";

    private static byte[] PriceOf(int coins) => PatchTool.Compile($$"""
        public static class Fix
        {
            [Replaces(typeof(SkillData), nameof(SkillData.NormalHintCost))]
            public static int Price(SkillData skills) => {{coins}};

            [Replaces(typeof(CUtils), nameof(CUtils.DateTimeToString))]
            private static string Rule(DateTime date, string format) => "{{coins}} " + format;
        }
        """);

    private static byte[] Signed(byte[] assembly) => PatchSignature.Sign(key, "1.0.0", assembly);

    private static void Store(byte[] patch) => SafeFile.Write(Stored, patch);

    [Fact]
    public void APatchHoldsAtOnceAndFromTheNextStartOn()
    {
        var patch = Signed(PriceOf(40));
        StartGame();
        GoOnline();
        ServiceConnection.LocalService!.Add("GET", Address, _ => new ServiceResponse(200, patch));
        IFixMgr.LoadFixCode();
        PlayUntil(static () => IsPatched);
        Assert.Equal((40, "40 d"), (Price, CUtils.DateTimeToString(default, "d")));
        // Who kills the game now keeps it all the same.
        Assert.False(File.Exists(Tried));

        // A newer one takes its place.
        patch = Signed(PriceOf(30));
        IFixMgr.LoadFixCode();
        PlayUntil(() => File.ReadAllBytes(Stored).SequenceEqual(patch));
        Assert.Equal((30, "30 d"), (Price, CUtils.DateTimeToString(default, "d")));

        Restart();
        Assert.False(IsPatched);
        IFixMgr.UseFixCode();
        StartGame();
        Assert.Equal(30, Price);

        // One that can't be loaded leaves it in force, now and from the next start on.
        var good = patch;
        patch = Signed(PatchTool.Compile(
            "public static class Fix { [Replaces(typeof(SkillData), \"NoSuchThing\")] public static int Nothing(SkillData skills) => 40; }"));
        GoOnline();
        ServiceConnection.LocalService!.Add("GET", Address, _ => new ServiceResponse(200, patch));
        IFixMgr.LoadFixCode();
        PlayUntil(() => Errors.Count > 0);
        Errors.Clear();
        Assert.Equal(30, Price);
        Assert.Equal(good, File.ReadAllBytes(Stored));

        // One that replaces nothing takes it back.
        patch = Signed(PatchTool.Compile("class Nothing;"));
        IFixMgr.LoadFixCode();
        PlayUntil(() => File.ReadAllBytes(Stored).SequenceEqual(patch));
        Assert.Equal((Const.HINT_COST, "d"), (Price, CUtils.DateTimeToString(default, "'d'")));
    }

    [Fact]
    public void APatchReachesAGameThatIsNeverClosed()
    {
        StartGame();
        GoOnline();
        var patch = Signed(PriceOf(40));
        ServiceConnection.LocalService!.Add("GET", Address, _ => new ServiceResponse(200, patch));
        Stage.Clock.SkipAhead(TimeSpan.FromHours(9));
        PlayUntil(static () => IsPatched);
        Assert.Equal(40, Price);
    }

    /// <summary>As in a game that a studio hands on: nobody is told of the server but by the settings.</summary>
    [Theory]
    [InlineData("club.example")]
    [InlineData("players.example")]
    public void APatchComesFromTheServerThatTheSettingsName(string cloud)
    {
        var file = Path.Combine(Content, "config", "settings.json");
        var settings = JObject.Parse(File.ReadAllText(file));
        (settings["ApiHost"], settings["CloudHost"]) = ("club.example", cloud);
        File.WriteAllText(file, $"{settings}");
        Stage.Web.Offline = false;
        var patch = Signed(PriceOf(40));
        Stage.Web.Serve("club.example", (request, _) => Task.FromResult(request.RequestUri!.AbsolutePath == Address
            ? new HttpResponseMessage { Content = new ByteArrayContent(patch) }
            : new HttpResponseMessage(HttpStatusCode.NotFound)));
        StartGame();
        PlayUntil(static () => IsPatched);
        Assert.Equal(40, Price);
    }

    public static TheoryData<string> Names => [.. Harmful.Keys];
    private static readonly Dictionary<string, Func<byte[]>> Harmful = new()
    {
        ["one byte changed"] = static () =>
        {
            var patch = Signed(PriceOf(40));
            patch[^100] ^= 1;
            return patch;
        },
        ["signed by another key"] = static () =>
        {
            using var other = PatchSignature.CreateKeyPair();
            return PatchSignature.Sign(other, "1.0.0", PriceOf(40));
        },
        ["for another version"] = static () => PatchSignature.Sign(key, "1.0.1", PriceOf(40)),
        ["too short"] = static () => [1, 2, 3],
        ["for a method that isn't there"] = static () => Signed(PatchTool.Compile("""
            public static class Fix
            {
                [Replaces(typeof(SkillData), nameof(SkillData.NormalHintCost))]
                public static int Price(SkillData skills) => 40;
                [Replaces(typeof(SkillData), "NoSuchThing")]
                public static int Nothing(SkillData skills) => 40;
            }
            """)),
    };

    /// <summary>Whether it lies there at the start or comes from the service.</summary>
    [Theory, MemberData(nameof(Names))]
    public void WhatIsNotWholeOrNotForThisGameNeverRuns(string name)
    {
        var patch = Harmful[name]();
        Store(patch);
        IFixMgr.UseFixCode();
        Assert.Single(Errors);
        Errors.Clear();
        var isSigned = name == "for a method that isn't there";
        Assert.Equal((false, isSigned, false), (IsPatched, File.Exists(Stored), File.Exists(Tried)));
        File.Delete(Stored);

        Restart();
        StartGame();
        GoOnline();
        ServiceConnection.LocalService!.Add("GET", Address, _ => new ServiceResponse(200, patch));
        IFixMgr.LoadFixCode();
        PlayUntil(() => Errors.Count > 0);
        Errors.Clear();
        Assert.Equal((false, isSigned, Const.HINT_COST), (IsPatched, File.Exists(Stored), Price));
    }

    [Fact]
    public void APatchWithWhichTheGameDiedIsNotLoadedAgainButAnotherOneIs()
    {
        Store(Signed(PriceOf(40)));
        IFixMgr.UseFixCode();
        Assert.True(IsPatched);
        var died = File.ReadAllText(Tried);
        Restart();
        // It was closed in good order, and the patch is free of guilt.
        Assert.False(File.Exists(Tried));
        File.WriteAllText(Tried, died);
        for (var start = 0; start < 2; start++)
        {
            IFixMgr.UseFixCode();
            Assert.False(IsPatched);
            Restart();
        }
        Store(Signed(PriceOf(30)));
        IFixMgr.UseFixCode();
        Assert.True(IsPatched);
        StartGame();
        PlayFor(2);
        Assert.Equal((30, false), (Price, File.Exists(Tried)));
    }

    [Fact]
    public void AStoredPatchSurvivesWhateverElseTheServiceSays()
    {
        var patch = Signed(PriceOf(40));
        Store(patch);
        StartGame();
        GoOnline();
        var asked = 0;
        ServiceConnection.LocalService!.Add("GET", Address, _ => new ServiceResponse(++asked == 1 ? 500 : 200, []));
        for (var i = 1; i <= 2; i++)
        {
            IFixMgr.LoadFixCode();
            PlayUntil(() => asked == i);
            PlayFor(0.1f);
        }
        Assert.Equal(patch, File.ReadAllBytes(Stored));
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
