namespace Quillet.Game;

// Helper methods that open levels, scenes and dialogs.
public static partial class CUtils
{
    // The ids of the places that a link can open: the newest level and the shop.
    private const int NewestLevelLink = 0, ShopLink = 1;

    private static readonly PerStage<string> LastPositionPerStage = new(static () => "");

    /// <summary>The place in the game where <see cref="CheckUploadPanel"/> was last called. Used in reports.</summary>
    public static string LastPosition { get => LastPositionPerStage.Value; private set => LastPositionPerStage.Value = value; }

    /// <summary>Opens the place to which a link leads.</summary>
    /// <param name="id">0 for the newest level, 1 for the shop.</param>
    public static void Go(int id)
    {
        if (id == NewestLevelLink) OpenNewestLevel();
        else if (id == ShopLink)
        {
            StoreDialog.Open(StoreDialog.OpenSource.Map);
            Stage.World.FindDeep<MapSidebar>()?.HidePanel();
        }
    }

    public static bool IsHalloweenGame() => PlayMode.FindByScene(Stage.Scenes.Active) is HalloweenMode;

    /// <summary>Whether the title screen may still invite the player to sign in. The server's configuration limits how often it does.</summary>
    public static bool GetFacebookPanelCanShow()
    {
        var configuredLimit = Data.SourceData?.FacebookPanelPopTimes;
        if (string.IsNullOrEmpty(configuredLimit) || Data.FireBaseData is not { } social) return false;
        var limit = int.TryParse(configuredLimit, out var number) ? number : 0;
        return social.FacebookPanelShowTimes < limit;
    }

    /// <summary>
    /// If the server offers it, lets the player continue in another edition of the game. Uploads the progress, and shows a code that the player
    /// enters in the other edition.
    /// </summary>
    public static void CheckUploadPanel(string place)
    {
        LastPosition = place;
        var transfer = AppFacade.Instance.GetTransferManager;
        if (transfer.UpdateState <= 0) return;
        if (transfer.ExchangeCode != "") ShowUploadPanel(true);
        else transfer.UploadTransData(ShowUploadPanel);
    }

    /// <summary>Whether reports for the current level include the time between correct words.</summary>
    public static bool GetContainTargetLevel() =>
        Data.OrNull()?.LevelData.CurrentAbsLevel is 44 or 51 or 61 or 90 or 121 or 147 or 518 or 529 or 539;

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

    private static void ShowUploadPanel(bool uploaded)
    {
        if (!uploaded || DialogController.Instance is not { } dialogs) return;
        dialogs.CloseCurrentDialog();
        dialogs.ShowDialog(DialogType.UpLoadDataType);
    }

    private static void OpenNewestLevel()
    {
        SelectNewestLevel();
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Play);
    }
}
