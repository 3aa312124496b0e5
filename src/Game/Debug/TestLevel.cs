using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Opens any level, for people who create or test levels.</summary>
public static class TestLevel
{
    /// <summary>Whether the newest level has changed since the map was loaded.</summary>
    private static readonly PerStage<bool> IsMapOutdated = new();

    private static LevelData Progress => Data.LevelData;

    /// <param name="level">
    /// The number of a level of the word game, a name such as "b2-4" for a level of another game, or the path of a file with one or several levels.
    /// </param>
    public static void Open(string level)
    {
        if (Puzzle.FindByLevelName(level) is { } puzzle)
        {
            puzzle.OpenLevel(level);
            return;
        }
        if (TrySelectLevel(level)) AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Play);
    }

    /// <summary>
    /// Changes the newest level that the player has reached. If an argument is null, that part of the position stays as it is. If the level doesn't
    /// exist, the nearest one is used.
    /// </summary>
    public static void Unlock(int? world = null, int? subWorld = null, int? level = null)
    {
        var place = LevelPositions.GetNearestLevel(
            world ?? Progress.UnlockedWorld, subWorld ?? Progress.UnlockedSubWorld, level ?? Progress.UnlockedLevel);
        SetNewestLevel(place);
        Progress.UnlockedMapLevel = Progress.CurrentAbsUnlockLevel;
        Progress.IsDynamicLevel = false;
        if (Data.ProcessData.ActivityData is { } activities) Data.CurrentActivityData.ChangeActivityData(activities);
        IsMapOutdated.Value = true;
    }

    /// <summary>
    /// Loads the map again if <see cref="Unlock"/> has changed the newest level. Called when the tester closes the console or the options.
    /// </summary>
    public static void ReloadMapIfChanged()
    {
        if (IsMapOutdated.Value && Stage.Scenes.Active == SceneNames.Map)
        {
            StaticUI.Instance.ShowSetting(show: false, immediate: true);
            AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        }
        IsMapOutdated.Value = false;
    }

    /// <summary>Selects a level of the word game by its number, or the first level in a file. Returns false if the file can't be read.</summary>
    private static bool TrySelectLevel(string numberOrFile)
    {
        if (!int.TryParse(numberOrFile, CultureInfo.InvariantCulture, out var number)) return TrySelectFile(numberOrFile);
        SelectLevel(Math.Min(number, Progress.ClassicTotalLevelCount));
        return true;
    }

    /// <summary>Selects a level of the word game. If the player hasn't reached it yet, it also becomes the player's newest level.</summary>
    private static void SelectLevel(int number)
    {
        var place = LevelPositions.FromNumber(number);
        if (number > Progress.CurrentAbsUnlockLevel) SetNewestLevel(place);
        SetCurrentLevel(place);
        Data.LoadLevel(Progress.CurrentWorld, Progress.CurrentSubWorld);
    }

    private static void SetNewestLevel((int World, int SubWorld, int Level) place)
    {
        (Progress.UnlockedWorld, Progress.UnlockedSubWorld, Progress.UnlockedLevel) = place;
        Progress.LevelProgress = [];
        Data.PlayerData.SetExtraWords(PrefKeys.Extra_prefix + PlayMode.Classic.PrefKeySuffix, null);
        AppFacade.Instance.GetEventQuestManager.RefreshItem();
    }

    /// <summary>
    /// Selects the first level in a file. The levels of the file replace a section of the map that the player hasn't reached yet. So winning them
    /// doesn't change the stored progress. Returns false if the file can't be read.
    /// </summary>
    private static bool TrySelectFile(string file)
    {
        if (ReadLevelsOrQuit(file) is not { } levels) return false;
        // The sub-world after the newest one that the player has reached. The sub-worlds of all worlds are counted together, from 0.
        var nextSubWorld = Progress.UnlockedWorld * Const.NUM_SUBWORLD + Progress.UnlockedSubWorld + 1;
        SetCurrentLevel((nextSubWorld / Const.NUM_SUBWORLD, nextSubWorld % Const.NUM_SUBWORLD, 0));
        Data.WordData.GameNormalSubWorld = new SubWorld(levels) { Number = Progress.TotalSubWordIndex };
        return true;
    }

    private static void SetCurrentLevel((int World, int SubWorld, int Level) place) =>
        (Progress.CurrentWorld, Progress.CurrentSubWorld, Progress.CurrentLevel) = place;

    /// <summary>Reads levels from a file. If that isn't possible, logs the reason and ends the game.</summary>
    private static SubWordLayout? ReadLevelsOrQuit(string file)
    {
        try { return ParseLevels(File.ReadAllText(file)); }
        catch (Exception error) when (error is JsonException or IOException)
        {
            Log.Error($"The levels in {file} can't be read: {error.Message}");
            Stage.Quit();
            return null;
        }
    }

    /// <summary>Reads a list of levels, or a single level.</summary>
    /// <exception cref="JsonException">The text isn't JSON, or a level is incomplete.</exception>
    private static SubWordLayout ParseLevels(string json)
    {
        var levels = JsonConvert.DeserializeObject<SubWordLayout>(json) ?? throw new JsonException("it is empty");
        var isList = levels.Layouts.Count > 0;
        if (!isList) levels.Layouts.Add(JsonConvert.DeserializeObject<LevelLayout>(json)!);
        if (levels.Layouts.Exists(static level => level is not { Letters.Length: > 0, Answers.Length: > 0 }))
            throw new JsonException("a level has no letters or no words");
        return levels;
    }
}
