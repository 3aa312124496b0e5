using System.IO.Compression;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Base of tests that start the whole game.</summary>
public abstract class GameTest : StageTest
{
    /// <summary>Date of the last claimed daily gift. It keeps the map from opening the gift by itself, whatever day it is.</summary>
    protected static readonly DateTime FarFuture = new(2100, 1, 1);

    /// <summary>Tests run the game as players get it, even in a debug build.</summary>
    static GameTest() => PlatformUtil.IsReleaseBuild = true;

    /// <summary>All data of the player.</summary>
    protected static DataManager Player => AppFacade.Instance.GetDataManager;

    /// <summary>The service that runs in the game's own process.</summary>
    protected static GameService LocalService => ServiceConnection.LocalService!;

    protected static DialogController Dialogs => DialogController.Instance!;

    /// <summary>The dialog in front; null if none is open.</summary>
    protected static Dialog? CurrentDialog => DialogController.Instance?.Current;

    /// <summary>The words on the board of the present level, with dots for hidden letters.</summary>
    protected static string ShownWords => string.Join(' ', LevelMaster.Instance.gamePtr.wordList.Select(GetShownLetters));

    /// <summary>
    /// Starts the game and goes past the title to the newest level. The map's first tutorials count as done. Fails on days on which that level is part of a
    /// tournament: start on another day, and set the clock afterwards. A new player's first level has no hints.
    /// </summary>
    /// <param name="maxSeconds">Game time until the title or the level has to be there.</param>
    /// <param name="prepare">Called before the game sends its first request.</param>
    /// <param name="service">Address of the game's service; by default the service runs in the game's own process.</param>
    protected static void StartGame(float maxSeconds = 10, Action? prepare = null, string? service = null)
    {
        UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
        Boot.Start(service: service);
        prepare?.Invoke();
        PlayTo(maxSeconds, SceneNames.Login, SceneNames.Play);
        if (Stage.Scenes.Active == SceneNames.Login) OpenNewestLevel();
        PlayTo(1, SceneNames.Play);
        Assert.Equal(SceneNames.Play, Stage.Scenes.Active);
        Player.PlayerData.LastDailySignClaimDate = FarFuture;
        Player.GuideData.Quests.Value = true;
        Player.GuideData.Events.Value = true;
        AppFacade.Instance.AdditionalGameManager.CanGuideClickEntrance = false;
    }

    /// <summary>Starts the game with a service that can be reached from the first request on.</summary>
    protected static void StartOnline() => StartGame(prepare: static () => Stage.Web.IsOffline = false);

    /// <summary>Makes the service reachable. Requests that were sent before stay unanswered.</summary>
    protected static void GoOnline()
    {
        PlayUntil(static () => !Game.PlayerSecret.IsBeingRequested);
        Stage.Web.IsOffline = false;
    }

    /// <summary>Replaces the stored data with that of a player from tests/Game/EarlierVersions. The stage must be closed.</summary>
    protected void RestoreEarlierPlayer(string name)
    {
        var folder = Path.Combine(DataFolder, "store");
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        Directory.CreateDirectory(folder);
        var archive = Path.Combine(Content.ContentTests.Root, "tests", "Game", "EarlierVersions", name + ".db.gz");
        using var packed = new GZipStream(File.OpenRead(archive), CompressionMode.Decompress);
        using var store = File.Create(Path.Combine(folder, "values.db"));
        packed.CopyTo(store);
    }

    // ---- scenes and levels ----

    protected static void LoadScene(string scene) => AppFacade.Instance.GetSceneLoadManager.LoadScene(scene);

    /// <summary>Opens the main map, and waits until its levels are there. The buttons at the sides may still be sliding in.</summary>
    protected static void OpenMap()
    {
        LoadScene(SceneNames.Map);
        PlayUntil(static () => MapWorld.Main?.currentLevel is not null);
    }

    protected static void PlayUntilScene(string scene) => PlayUntil(() => Stage.Scenes.Active == scene, description: $"the scene is {scene}");

    protected static void OpenNewestLevel() => CUtils.Go(0);

    /// <summary>Makes a level of the word game the player's newest one.</summary>
    /// <param name="level">Number of the level, as players see it.</param>
    protected static void SetNewestLevel(int level) =>
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = LevelPositions.FromNumber(level);

    /// <summary>Waits for the map, and opens the next level from there, as after the last level of a sub-world.</summary>
    protected static void CrossMap()
    {
        PlayTo(6, SceneNames.Map);
        OpenNewestLevel();
        PlayTo(1, SceneNames.Play);
        PlayFor(1);
    }

    // ---- input ----

    /// <summary>Swipes a word on the letter wheel.</summary>
    protected static void Swipe(string word)
    {
        var unusedLetters = LevelMaster.Instance.gamePtr.Wheel.panLettersList.ToList();
        for (var i = 0; i < word.Length; i++)
        {
            var letter = unusedLetters.Find(candidate => candidate.Letter == $"{word[i]}")!;
            unusedLetters.Remove(letter);
            if (i == 0) Press(GetScreenPosition(letter.Node));
            else Move(GetScreenPosition(letter.Node));
        }
        Release();
    }

    /// <summary>Opens the settings panel, or closes it if it is open already.</summary>
    protected static void OpenSettings(bool isAnimated = false) => StaticUI.Instance.ShowSetting(true, !isAnimated);

    protected static void CloseSettings(bool isAnimated = false) => StaticUI.Instance.ShowSetting(false, !isAnimated);

    protected static void PressEscape()
    {
        Stage.Input.KeyDown(Key.Escape);
        PlayFrame();
        Stage.Input.KeyUp(Key.Escape);
        PlayFrame();
    }

    private static string GetShownLetters(Word word) => string.Concat(word.cellList.Select(static cell => cell.isShown ? cell.Letter : "."));

    /// <summary>Plays until one of these scenes is open, or the time is over.</summary>
    private static void PlayTo(float maxSeconds, params string[] scenes)
    {
        for (var left = maxSeconds; left > 0 && !scenes.Contains(Stage.Scenes.Active); left -= FrameTime) PlayFrame();
    }
}
