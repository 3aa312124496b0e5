using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Opens any level for whoever makes or tests them.</summary>
public static class TestLevel
{
    /// <param name="level">A level's number as players see it, or a file with one level or several.</param>
    public static void Open(string level)
    {
        if (int.TryParse(level, CultureInfo.InvariantCulture, out var number)) GoTo(number);
        else Take(level);
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Play);
    }

    /// <summary>A level that wasn't reached yet becomes the newest one.</summary>
    private static void GoTo(int number)
    {
        var data = AppFacade.Instance.GetDataManager;
        var level = data.LevelData;
        (level.CurrentWorld, level.CurrentSubWorld, level.CurrentLevel) = LevelData.FromAbsolute(number);
        if (number > level.CurrentAbsUnlockLevel)
        {
            (level.UnlockedWorld, level.UnlockedSubWorld, level.UnlockedLevel) = (level.CurrentWorld, level.CurrentSubWorld, level.CurrentLevel);
            level.LevelProgress = [];
        }
        data.LoadLevel(level.CurrentWorld, level.CurrentSubWorld);
    }

    /// <summary>They stand in for a sub-world that isn't the newest, so that nothing of them is kept.</summary>
    private static void Take(string file)
    {
        var text = File.ReadAllText(file);
        var layout = JsonConvert.DeserializeObject<SubWordLayout>(text)!;
        if (layout.Layouts.Count == 0) layout.Layouts.Add(JsonConvert.DeserializeObject<LevelLayout>(text)!);

        var data = AppFacade.Instance.GetDataManager;
        var level = data.LevelData;
        (level.CurrentWorld, level.CurrentSubWorld, level.CurrentLevel) =
            (level.UnlockedWorld, (level.UnlockedSubWorld + 1) % Const.NUM_SUBWORLD, 0);
        data.WordData.GameNormalSubWorld = new SubWorld(layout) { index = level.TotalSubWordIndex };
    }
}
