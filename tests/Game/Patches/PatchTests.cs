/*
 * Checks how the game fetches, verifies, stores and activates patches while it runs inside the
 * test. Patches are compiled and signed here, then reach the game in one of two ways: Store writes
 * them to disk and UseFixCode loads them, or a test endpoint serves them and the game downloads
 * them. Tests see the result in the price of a hint, in the stored file and in the trial marker.
 * The content folder carries the public half of the key, so it must exist before the stage opens.
 */
using System.Net;
using System.Security.Cryptography;
using Newtonsoft.Json.Linq;
using Quillet.Service;
using Quillet.Tools.Patches;

namespace Quillet.Tests;

/// <summary>Patches that replace methods of the running game.</summary>
public class PatchTests : GameTest
{
    private const string Address = "/files/Android/Release/1.0.0/" + IFixMgr.PatchFileName;

    private static readonly ECDsa key = PatchSignature.CreateKeyPair();

    /// <summary>
    /// Field initializers run before the base constructor, so the folder is there when that
    /// constructor asks for Options and thereby for Content.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("quillet-patched-").FullName;

    protected override StageOptions Options => base.Options with { ContentFolder = Content };

    /// <summary>Created at its first use, as the base class needs it before this class's constructor has run.</summary>
    private string Content => field ??= PatchedContent.Create(folder, Convert.ToBase64String(key.ExportSubjectPublicKeyInfo()));

    /// <summary>
    /// Reads the property that the test patches replace: 40 or 30 shows that a patch is active,
    /// Const.HINT_COST that the game's own method runs.
    /// </summary>
    private static int Price => Player.SkillData.NormalHintCost;
    private static bool IsPatched => Stage.Persistent.FindDeep<PatchHolder>() is not null;
    private static string StoredPatch => Quillet.Game.StoredPatch.Folder + "1.0.0.bytes";

    /// <summary>Exists while a patch is on trial. If the game dies, the file keeps that patch from being loaded again.</summary>
    private static string TrialMarker => Quillet.Game.StoredPatch.Folder + "1.0.0.tried";

    /// <summary>
    /// Compiles a patch that changes the price of a hint in texts, and the format of dates. What players pay is <see cref="HintStock.Price"/>.
    /// </summary>
    private static byte[] CompilePatch(int coins) => PatchTool.Compile($$"""
        public static class Fix
        {
            [Replaces(typeof(SkillData), nameof(SkillData.NormalHintCost))]
            public static int Price(SkillData skills) => {{coins}};

            [Replaces(typeof(CUtils), nameof(CUtils.DateTimeToString))]
            private static string Rule(DateTime date, string format) => "{{coins}} " + format;
        }
        """);

    private static byte[] Sign(byte[] assembly) => PatchSignature.Sign(key, "1.0.0", assembly);

    private static void Store(byte[] patch) => SafeFile.Write(StoredPatch, patch);

    [Fact]
    public void PatchIsActiveAtOnceAndAfterTheNextStart()
    {
        var patch = Sign(CompilePatch(40));
        StartGame();
        GoOnline();
        // The endpoint captures the variable, not its present value, so assigning another patch
        // later changes what the service sends.
        LocalService.AddEndpoint("GET", Address, _ => new ServiceResponse(200, patch));
        IFixMgr.LoadFixCode();
        PlayUntil(static () => IsPatched);
        Assert.Equal(40, Price);
        // The replacement puts the price before the format instead of formatting the date, so "d"
        // becomes "40 d".
        Assert.Equal("40 d", CUtils.DateTimeToString(default, "d"));
        // The patch is accepted at once, so it stays even if the game is killed now.
        Assert.False(File.Exists(TrialMarker));

        // A newer patch replaces it.
        patch = Sign(CompilePatch(30));
        IFixMgr.LoadFixCode();
        // IsPatched is true since the first patch and can't show that the second has arrived, so
        // this waits for the stored bytes.
        PlayUntil(() => File.ReadAllBytes(StoredPatch).SequenceEqual(patch));
        Assert.Equal(30, Price);
        Assert.Equal("30 d", CUtils.DateTimeToString(default, "d"));

        Restart();
        Assert.False(IsPatched);
        // After the restart the game is unpatched until this loads the stored patch, without a
        // request to the service.
        IFixMgr.UseFixCode();
        StartGame();
        Assert.Equal(30, Price);

        // A patch that can't be loaded leaves the present one active and stored.
        var validPatch = patch;
        // The signature and version are right, so only the missing method can make this patch
        // fail.
        patch = Sign(PatchTool.Compile(
            "public static class Fix { [Replaces(typeof(SkillData), \"NoSuchThing\")] public static int Nothing(SkillData skills) => 40; }"));
        GoOnline();
        LocalService.AddEndpoint("GET", Address, _ => new ServiceResponse(200, patch));
        IFixMgr.LoadFixCode();
        PlayUntil(() => Errors.Count > 0);
        Errors.Clear();
        Assert.Equal(30, Price);
        Assert.Equal(validPatch, File.ReadAllBytes(StoredPatch));

        // A patch that replaces nothing restores the original methods.
        patch = Sign(PatchTool.Compile("class Nothing;"));
        IFixMgr.LoadFixCode();
        PlayUntil(() => File.ReadAllBytes(StoredPatch).SequenceEqual(patch));
        Assert.Equal(Const.HINT_COST, Price);
        // Quotes make the d literal text, so the game's own method returns "d" for any date, while
        // the last patch would return "30 'd'".
        Assert.Equal("d", CUtils.DateTimeToString(default, "'d'"));
    }

    [Fact]
    public void PatchReachesAGameThatStaysOpen()
    {
        StartGame();
        GoOnline();
        var patch = Sign(CompilePatch(40));
        LocalService.AddEndpoint("GET", Address, _ => new ServiceResponse(200, patch));
        // This test doesn't call LoadFixCode: the passing of nine hours must make the open game
        // ask for a patch by itself.
        Stage.Clock.SkipAhead(TimeSpan.FromHours(9));
        PlayUntil(static () => IsPatched);
        Assert.Equal(40, Price);
    }

    /// <summary>Shipped games know their server only from settings.json.</summary>
    [Theory]
    [InlineData("club.example")]
    [InlineData("players.example")]
    public void PatchIsLoadedFromTheServerInTheSettings(string cloud)
    {
        var file = Path.Combine(Content, "config", "settings.json");
        var settings = JObject.Parse(File.ReadAllText(file));
        // Only this host is served below. In the second case CloudHost differs, so the patch must
        // be requested from ApiHost.
        settings["ApiHost"] = "club.example";
        settings["CloudHost"] = cloud;
        // PatchedContent made this file a copy and not a link, so writing to it leaves the shipped
        // settings alone. It must happen before the game starts.
        File.WriteAllText(file, $"{settings}");
        Stage.Web.IsOffline = false;
        var patch = Sign(CompilePatch(40));
        Stage.Web.Serve("club.example", (request, _) => Task.FromResult(request.RequestUri!.AbsolutePath == Address
            ? new HttpResponseMessage { Content = new ByteArrayContent(patch) }
            : new HttpResponseMessage(HttpStatusCode.NotFound)));
        StartGame();
        PlayUntil(static () => IsPatched);
        Assert.Equal(40, Price);
    }

    public static TheoryData<string> PatchNames => [.. invalidPatches.Keys];
    private static readonly Dictionary<string, Func<byte[]>> invalidPatches = new()
    {
        ["one byte changed"] = static () =>
        {
            var patch = Sign(CompilePatch(40));
            patch[^100] ^= 1;
            return patch;
        },
        ["signed by another key"] = static () =>
        {
            using var other = PatchSignature.CreateKeyPair();
            return PatchSignature.Sign(other, "1.0.0", CompilePatch(40));
        },
        ["for another version"] = static () => PatchSignature.Sign(key, "1.0.1", CompilePatch(40)),
        ["too short"] = static () => [1, 2, 3],
        ["for a method that isn't there"] = static () => Sign(PatchTool.Compile("""
            public static class Fix
            {
                [Replaces(typeof(SkillData), nameof(SkillData.NormalHintCost))]
                public static int Price(SkillData skills) => 40;
                [Replaces(typeof(SkillData), "NoSuchThing")]
                public static int Nothing(SkillData skills) => 40;
            }
            """)),
    };

    /// <summary>This holds for a patch that is stored already, and for one from the service.</summary>
    [Theory, MemberData(nameof(PatchNames))]
    public void InvalidPatchesAreNeverLoaded(string name)
    {
        var patch = invalidPatches[name]();
        Store(patch);
        IFixMgr.UseFixCode();
        Assert.Single(Errors);
        Errors.Clear();

        // The one case with a valid signature for this version. Its file stays stored although it
        // can't be loaded, while the files of the other cases are deleted.
        var isSigned = name == "for a method that isn't there";
        Assert.False(IsPatched);
        Assert.Equal(isSigned, File.Exists(StoredPatch));
        Assert.False(File.Exists(TrialMarker));

        // The second half must begin with nothing stored, or the file kept from the first half
        // would satisfy the check after the download.
        File.Delete(StoredPatch);

        Restart();
        StartGame();
        GoOnline();
        LocalService.AddEndpoint("GET", Address, _ => new ServiceResponse(200, patch));
        IFixMgr.LoadFixCode();
        PlayUntil(() => Errors.Count > 0);
        Errors.Clear();
        Assert.False(IsPatched);
        Assert.Equal(isSigned, File.Exists(StoredPatch));
        Assert.Equal(Const.HINT_COST, Price);
    }

    [Fact]
    public void PatchThatCrashedTheGameIsNotLoadedAgain()
    {
        Store(Sign(CompilePatch(40)));
        IFixMgr.UseFixCode();
        Assert.True(IsPatched);
        // The marker exists between loading a patch and its acceptance. Its text is kept to
        // imitate a game that died in that time.
        var markerOfDeadGame = File.ReadAllText(TrialMarker);

        Restart();
        // The game was closed normally, so the patch isn't suspected.
        Assert.False(File.Exists(TrialMarker));
        File.WriteAllText(TrialMarker, markerOfDeadGame);
        // Two rounds, as the normal end of a start that skipped the patch must not clear the
        // suspicion.
        for (var start = 0; start < 2; start++)
        {
            IFixMgr.UseFixCode();
            Assert.False(IsPatched);
            Restart();
        }

        // The suspicion holds for the one patch only: another is loaded even though the old marker
        // is still there.
        Store(Sign(CompilePatch(30)));
        IFixMgr.UseFixCode();
        Assert.True(IsPatched);
        StartGame();
        PlayFor(2);
        Assert.Equal(30, Price);
        Assert.False(File.Exists(TrialMarker));
    }

    [Fact]
    public void FailedResponsesKeepTheStoredPatch()
    {
        var patch = Sign(CompilePatch(40));
        Store(patch);
        StartGame();
        GoOnline();
        var requests = 0;
        // The first request gets an error, the second a success with an empty body. Neither may
        // replace the stored patch.
        LocalService.AddEndpoint("GET", Address, _ => new ServiceResponse(++requests == 1 ? 500 : 200, []));
        for (var i = 1; i <= 2; i++)
        {
            IFixMgr.LoadFixCode();
            PlayUntil(() => requests == i);
            // The counter rises when the request arrives, so the game needs a moment more to
            // handle the response.
            PlayFor(0.1f);
        }
        Assert.Equal(patch, File.ReadAllBytes(StoredPatch));
    }

    public override void Dispose()
    {
        // The stage has its content in the folder, so it is closed before the folder is deleted.
        base.Dispose();
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
