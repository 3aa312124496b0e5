namespace Quillet.Game;

// Leaves the dialog: for the next level, the map, the gardens or the tournament.
public partial class NewWinDialog
{
    /// <summary>Seconds from the start of the next level until <see cref="GlobalEvents.SceneChanged"/> is raised.</summary>
    private const float SceneChangedEventDelay = 0.6f;

    /// <summary>While this is the player's newest level, an ad is shown before the next level even if the usual rules forbid it.</summary>
    internal const int ForcedAdLevel = 10;

    private bool isLeaving;

    /// <summary>Whether this win opens the first butterfly garden.</summary>
    private static bool UnlocksGardens =>
        isLastLevel && Data.LevelData.CurrentAbsUnlockLevel == Data.ButterflyData.FirstUnlockLevel + 1;

    /// <summary>Whether the "Next" button starts the next level directly, without a visit to the map.</summary>
    private bool LeadsToNextLevel =>
        CompletedLevel < TotalLevelCount && !isSubWorldLastLevel && !UnlocksGardens && !ShouldReturnToMap;

    public void NextClick() => Leave(toMap: false);

    /// <summary>Leaves the dialog and opens the map. Also called when the player presses the back key.</summary>
    public void MapClick() => Leave(toMap: true);

    /// <summary>Leaves the dialog for the map or the next level. Further clicks have no effect.</summary>
    private void Leave(bool toMap)
    {
        if (isLeaving) return;
        isLeaving = true;
        settlement.DropCallback();
        celebration?.Stop();
        tutorial?.Destroy();
        HolidayQuestNotice.Instance?.Stop();
        ContentCanvasGroup.Interactable = false;
        EventDispatcher.TriggerEvent(GlobalEvents.OnHideScoreSlide);
        var newestLevel = Data.LevelData.CurrentAbsUnlockLevel;
        Ads.SetGameLevel(newestLevel);

        if (isSubWorldLastLevel && isLastLevel) CollectGift();
        else if (isSubWorldLastLevel) GoToMap();
        else if (UnlocksGardens) GoToButterflies();
        else if (toMap || ShouldReturnToMap)
        {
            UploadSave();
            GoToMap();
        }
        else StartNextLevel(newestLevel);

        EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
    }

    private bool OnBackPressed()
    {
        if (StaticUI.Instance.IsSettingShowing()) return false;
        if (ContentCanvasGroup.Interactable) MapClick();
        return true;
    }

    private static void LoadScene(string scene) => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(scene);

    /// <summary>Uploads the player's save, so that the player can continue on another computer.</summary>
    private static void UploadSave() => AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();

    private void GoToMap()
    {
        LoadScene(PlayMode.Current.ExitScene);
        Close();
    }

    /// <summary>Opens the map, where the player is introduced to the first garden.</summary>
    internal static void GoToButterflies()
    {
        UploadSave();
        Data.ProcessData.PlayerSceneToMapButterflyGuide = true;
        Data.PlayerData.IsButterflyStart = true;
        LoadScene(SceneNames.Map);
        ReportDataManager.ButterflyGuide_Teach_ToMap();
    }

    private void StartNextLevel(int newestLevel)
    {
        UploadSave();
        if (newestLevel == ForcedAdLevel) Ads.ShowInterstitialIgnoreCondition("complete");
        else Ads.ShowInterstitial("complete");

        var nextScene = PlayMode.Current.NextScene;
        if (nextScene != Stage.Scenes.Active) LoadScene(nextScene);
        else
        {
            var controller = PlaySceneStateController.winMoveController;
            controller.ReStart();
            controller.After(SceneChangedEventDelay, static () => EventDispatcher.TriggerEvent(GlobalEvents.SceneChanged));
        }
        Sound.Instance?.Play(Sound.Others.EnterGame, 1);
        ArrivalPopups.MustWait = false;
        Close();
    }

    /// <summary>Hides the dialog, and reports what the player has earned and spent in the level.</summary>
    private void Close()
    {
        var level = Data.LevelData.CurrentAbsUnlockLevel - 1;
        if (Data.PropStatisticsData.IsRewardInGame()) ReportDataManager.ShopRewards(level);
        if (Data.PropStatisticsData.IsConsumeInGame()) ReportDataManager.ShopSpending(level);
        Hide();
    }

    private void Hide()
    {
        Ani.Play(ExitClip);
        Ani.Enabled = false;
        ContentCanvasGroup.Alpha = 0;
        StaticUI.Instance.isWinDialogShowing = false;
        Node.Active = false;
    }
}
