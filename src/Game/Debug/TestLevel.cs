using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Opens any level for whoever makes or tests them.</summary>
public static class TestLevel
{
    private static LevelData Level => Data.LevelData;

    /// <param name="level">A level's number as players see it, "b2-4" for a garden of butterflies, "flip-12" for a puzzle game, or a file with one level or several.</param>
    public static void Open(string level)
    {
        if (ReadPuzzle(level) is var (game, number))
        {
            OpenPuzzle(game, number);
            return;
        }
        if (level is ['b', var garden and >= '1' and <= '9', '-', var bed and >= '1' and <= '9'])
        {
            ButterflyMode.Choose(garden - '1', bed - '1');
            ButterflyMode.Now.Play();
            return;
        }
        if (int.TryParse(level, CultureInfo.InvariantCulture, out var place)) GoTo(Math.Min(place, Level.ClassicTotalLevelCount));
        else if (!Take(level)) return;
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Play);
    }

    /// <summary>"flip-12": the game's name, and a level of it.</summary>
    public static (string Game, int Level)? ReadPuzzle(string text) =>
        text.Split('-') is [var name, var place] && SideGame.Names.Contains(name) && int.TryParse(place, CultureInfo.InvariantCulture, out var level) && level > 0 ? (name, level) : null;

    /// <summary>Opens the level as the player's next one, as if it were a week of that game.</summary>
    private static void OpenPuzzle(string name, int level)
    {
        var hub = AppFacade.Instance.AdditionalGameManager;
        AppFacade.Instance.ActivityManager.OpenWeekOf(SideGame.All.Find(game => game.Name == name)!.PlayMode);
        hub.CurLevel = hub.MaxReachLevel = Math.Min(level, hub.EndLevelId);
        hub.Enter(hub.EnterLevel);
    }

    /// <summary>A level that wasn't reached yet becomes the newest one, with nothing found in it.</summary>
    private static void GoTo(int number)
    {
        var place = LevelData.FromAbsolute(number);
        if (number > Level.CurrentAbsUnlockLevel)
        {
            (Level.UnlockedWorld, Level.UnlockedSubWorld, Level.UnlockedLevel) = place;
            Level.LevelProgress = [];
            Data.PlayerData.SetExtraWords(PrefKeys.Extra_prefix + Level.gameMode, null);
        }
        StandAt(place);
        Data.LoadLevel(Level.CurrentWorld, Level.CurrentSubWorld);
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
            if (levels.Layouts.Exists(static level => level is not { letter.Length: > 0, answers.Length: > 0 })) throw new JsonException("a level has no letters or no words");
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
