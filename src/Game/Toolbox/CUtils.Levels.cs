namespace Quillet.Game;

// Opens levels of the word game.
public static partial class CUtils
{
    // The ids of the places that a link can open: the newest level and the shop.
    private const int NewestLevelLink = 0, ShopLink = 1;

    public static bool IsHalloweenGame() => PlayMode.FindByScene(Stage.Scenes.Active) is HalloweenMode;

    /// <summary>Opens a level of the word game.</summary>
    public static void OpenLevel(int world, int subWorld, int level)
    {
        var data = Data;
        data.LevelData.gameMode = LevelData.GameMode.Classic;
        data.LevelData.CurrentWorld = world;
        data.LevelData.CurrentSubWorld = subWorld;
        data.LevelData.CurrentLevel = level;
        data.LoadLevel(world, subWorld);
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Play);
    }

    /// <summary>Selects the newest level of the word game. If the player has won all levels, selects the last one.</summary>
    public static void SelectNewestLevel()
    {
        var data = Data;
        var level = data.LevelData;
        if (level.HasPassAllLevel())
        {
            level.CurrentWorld = data.MapData!.WorldCount - 1;
            level.CurrentSubWorld = Const.NUM_SUBWORLD - 1;
            level.CurrentLevel = Const.NUM_LEVEL - 1;
        }
        else
        {
            level.CurrentWorld = level.UnlockedWorld;
            level.CurrentSubWorld = level.UnlockedSubWorld;
            level.CurrentLevel = level.UnlockedLevel;
        }
        level.gameMode = LevelData.GameMode.Classic;
        data.LoadLevel(level.CurrentWorld, level.CurrentSubWorld);
    }

    /// <summary>Opens the newest level or the shop.</summary>
    /// <param name="id">0 for the newest level, 1 for the shop.</param>
    public static void Go(int id)
    {
        if (id == NewestLevelLink) OpenNewestLevel();
        else if (id == ShopLink) OpenShop();
    }

    private static void OpenNewestLevel()
    {
        SelectNewestLevel();
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Play);
    }

    private static void OpenShop()
    {
        StoreDialog.Open(StoreDialog.OpenSource.Map);
        Stage.World.FindDeep<MapSidebar>()?.HidePanel();
    }
}
