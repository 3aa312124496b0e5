using System.IO.Compression;

namespace Quillet.Tests;

/// <summary>A test that starts the whole game.</summary>
public abstract class GameTest : StageTest
{
    /// <summary>When the day's gift was taken, so that nothing comes by itself on the map, whatever day it is.</summary>
    protected static readonly DateTime FarFuture = new(2100, 1, 1);

    /// <summary>The game of a test is that of the players, also where it is built for its developers.</summary>
    static GameTest() => PlatformUtil.IsReleaseBuild = true;

    /// <summary>Plays the start through to the newest level, past the title. The map's first lessons have been given.</summary>
    /// <param name="prepare">Called before the game asks anybody for anything.</param>
    /// <param name="service">Where the game's service is; in its own process if left out.</param>
    protected static void StartGame(float longest = 10, Action? prepare = null, string? service = null)
    {
        UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
        Boot.Start(service: service);
        prepare?.Invoke();
        PlayTo(longest, SceneNames.Login, SceneNames.Play);
        if (Stage.Scenes.Active == SceneNames.Login) CUtils.Go(0);
        PlayTo(1, SceneNames.Play);
        Assert.Equal(SceneNames.Play, Stage.Scenes.Active);
        var player = AppFacade.Instance.GetDataManager;
        player.PlayerData.LastDailySignClaimDate = FarFuture;
        player.GuideData.Quests.Value = player.GuideData.Events.Value = true;
        AppFacade.Instance.AdditionalGameManager.CanGuideClickEntrance = false;
    }

    /// <summary>Puts a player's store from tests/Game/Before in the place of what is there. No stage may be open.</summary>
    protected void Unpack(string name)
    {
        var folder = Path.Combine(DataFolder, "store");
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        Directory.CreateDirectory(folder);
        var before = Path.Combine(Content.ContentTests.Root, "tests", "Game", "Before", name + ".db.gz");
        using var packed = new GZipStream(File.OpenRead(before), CompressionMode.Decompress);
        using var store = File.Create(Path.Combine(folder, "values.db"));
        packed.CopyTo(store);
    }

    /// <summary>From here on the service answers. What was asked before has no answer.</summary>
    protected static void GoOnline()
    {
        PlayUntil(static () => !Game.PlayerSecret.IsBeingRequested);
        Stage.Web.Offline = false;
    }

    /// <summary>From a sub-world's last level the way leads over the map.</summary>
    protected static void CrossMap()
    {
        PlayTo(6, SceneNames.Map);
        CUtils.Go(0);
        PlayTo(1, SceneNames.Play);
        PlayFor(1);
    }

    /// <summary>Over the letters of the wheel.</summary>
    protected static void Swipe(string word)
    {
        var free = LevelMaster.instance.gamePtr._pan.panLettersList.ToList();
        for (var i = 0; i < word.Length; i++)
        {
            var letter = free.Find(one => one.letter == $"{word[i]}")!;
            free.Remove(letter);
            if (i == 0) Press(GetScreenPosition(letter.Node));
            else Move(GetScreenPosition(letter.Node));
        }
        Release();
    }

    private static void PlayTo(float longest, params string[] scenes)
    {
        for (var left = longest; left > 0 && !scenes.Contains(Stage.Scenes.Active); left -= FrameTime) PlayFrame();
    }
}
