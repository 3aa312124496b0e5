using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Opens any level for whoever makes or tests them.</summary>
public static class TestLevel
{
    private static readonly PerStage<bool> moved = new();

    private static LevelData Level => Data.LevelData;

    /// <param name="level">A level's number as players see it, another puzzle's own name for one of its levels, or a file with one or several.</param>
    public static void Open(string level)
    {
        if (Puzzle.FindByLevelName(level) is { } puzzle)
        {
            puzzle.OpenLevel(level);
            return;
        }
        if (int.TryParse(level, CultureInfo.InvariantCulture, out var place)) GoTo(Math.Min(place, Level.ClassicTotalLevelCount));
        else if (!Take(level)) return;
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Play);
    }

    /// <summary>Has the player stand at another newest level. What is left out stays; where there is none, the nearest one counts.</summary>
    public static void Unlock(int? world = null, int? subWorld = null, int? level = null)
    {
        var place = LevelData.GetNearestLevel(world ?? Level.UnlockedWorld, subWorld ?? Level.UnlockedSubWorld, level ?? Level.UnlockedLevel);
        Reach(place);
        Level.UnlockedMapLevel = Level.CurrentAbsUnlockLevel;
        Level.IsDynamicLevel = false;
        if (Data.ProcessData.ActivityData is { } offered) Data.CurrentActivityData.ChangeActivityData(offered);
        moved.Value = true;
    }

    /// <summary>Once nobody changes it any more, the map shows where the player stands now.</summary>
    public static void ReloadMapIfChanged()
    {
        if (moved.Value && Stage.Scenes.Active == SceneNames.Map)
        {
            StaticUI.Instance.ShowSetting(false, true);
            AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        }
        moved.Value = false;
    }

    /// <summary>A level that wasn't reached yet becomes the newest one, with nothing found in it.</summary>
    private static void GoTo(int number)
    {
        var place = LevelData.FromAbsoluteLevel(number);
        if (number > Level.CurrentAbsUnlockLevel) Reach(place);
        StandAt(place);
        Data.LoadLevel(Level.CurrentWorld, Level.CurrentSubWorld);
    }

    private static void Reach((int World, int SubWorld, int Level) place)
    {
        (Level.UnlockedWorld, Level.UnlockedSubWorld, Level.UnlockedLevel) = place;
        Level.LevelProgress = [];
        Data.PlayerData.SetExtraWords(PrefKeys.Extra_prefix + PlayMode.Classic.PrefKeySuffix, null);
        AppFacade.Instance.GetEventQuestManager.RefreshItem();
    }

    /// <summary>They stand in for the sub-world after the newest, which no win of theirs leads back to: nothing of them is kept.</summary>
    private static bool Take(string file)
    {
        if (Read(file) is not { } levels) return false;
        var after = Level.UnlockedWorld * Const.NUM_SUBWORLD + Level.UnlockedSubWorld + 1;
        StandAt((after / Const.NUM_SUBWORLD, after % Const.NUM_SUBWORLD, 0));
        Data.WordData.GameNormalSubWorld = new SubWorld(levels) { index = Level.TotalSubWordIndex };
        return true;
    }

    private static void StandAt((int World, int SubWorld, int Level) place) =>
        (Level.CurrentWorld, Level.CurrentSubWorld, Level.CurrentLevel) = place;

    /// <summary>The game ends with a word about a file that can't be read.</summary>
    private static SubWordLayout? Read(string file)
    {
        try
        {
            var text = File.ReadAllText(file);
            var levels = JsonConvert.DeserializeObject<SubWordLayout>(text) ?? throw new JsonException("it is empty");
            if (levels.Layouts.Count == 0) levels.Layouts.Add(JsonConvert.DeserializeObject<LevelLayout>(text)!);
            if (levels.Layouts.Exists(static level => level is not { letter.Length: > 0, answers.Length: > 0 }))
                throw new JsonException("a level has no letters or no words");
            return levels;
        }
        catch (Exception error) when (error is JsonException or IOException)
        {
            Log.Error($"There is no level in {file}: {error.Message}");
            Stage.Quit();
            return null;
        }
    }
}
