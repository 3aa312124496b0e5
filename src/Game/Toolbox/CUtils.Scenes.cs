namespace Quillet.Game;

public static partial class CUtils
{
    private const int ClassicGame = 0, Shop = 1;

    private static readonly PerStage<string> lastPosition = new(static () => "");

    /// <summary>Where the upload of the account was looked at last, for reports.</summary>
    public static string position { get => lastPosition.Value; private set => lastPosition.Value = value; }

    /// <summary>Takes the player to a place by its number: 0 for the newest level, 1 for the shop.</summary>
    public static void Go(int id)
    {
        if (id == ClassicGame) GoOnPlaying();
        else if (id == Shop)
        {
            StoreDialog.Open(StoreDialog.OpenSource.Map);
            Stage.World.FindDeep<MapSidebar>()?.HidePanel();
        }
    }

    public static bool IsHalloweenGame() => PlayMode.FindByScene(Stage.Scenes.Active) is HolidayMode;

    /// <summary>The server says how often the title may offer to log in.</summary>
    public static bool GetFacebookPanelCanShow() =>
        Data is { SourceData.FacebookPanelPopTimes: not "" and var times, FireBaseData: { } social }
        && social.FacebookPanelShowTimes < (int.TryParse(times, out var limit) ? limit : 0);

    /// <summary>While an account can be taken to another edition, sends it there and shows its code.</summary>
    public static void CheckUploadPanel(string positions)
    {
        position = positions;
        var transfer = AppFacade.Instance.GetTransferManager;
        if (transfer.UpdateState <= 0) return;
        if (transfer.ExchangeCode != "") ShowUploadPanel(true);
        else transfer.UploadTransData(ShowUploadPanel);
    }

    /// <summary>Whether the level is one of those at which the time between right words is reported.</summary>
    public static bool GetContainTargetLevel() =>
        Data.OrNull()?.LevelData.CurrentAbsLevel is 44 or 51 or 61 or 90 or 121 or 147 or 518 or 529 or 539;

    private static void ShowUploadPanel(bool uploaded)
    {
        if (!uploaded || DialogController.instance is not { } dialogs) return;
        dialogs.CloseCurrentDialog();
        dialogs.ShowDialog(DialogType.UpLoadDataType);
    }

    /// <summary>Opens a level of the road.</summary>
    public static void OpenLevel(int world, int subWorld, int level)
    {
        var data = Data;
        data.LevelData.gameMode = LevelData.GameMode.Classic;
        (data.LevelData.CurrentWorld, data.LevelData.CurrentSubWorld, data.LevelData.CurrentLevel) = (world, subWorld, level);
        data.LoadLevel(world, subWorld);
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Play);
    }

    /// <summary>Whoever has won every level plays the last one again.</summary>
    public static void SelectNewestLevel()
    {
        var data = Data;
        var level = data.LevelData;
        (level.CurrentLevel, level.CurrentSubWorld, level.CurrentWorld) = level.HasPassAllLevel()
            ? (Const.NUM_LEVEL - 1, Const.NUM_SUBWORLD - 1, data.MapData!.WorldCount - 1)
            : (level.UnlockedLevel, level.UnlockedSubWorld, level.UnlockedWorld);
        level.gameMode = LevelData.GameMode.Classic;
        data.LoadLevel(level.CurrentWorld, level.CurrentSubWorld);
    }

    private static void GoOnPlaying()
    {
        SelectNewestLevel();
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Play);
    }
}
