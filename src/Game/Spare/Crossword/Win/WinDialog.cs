namespace Quillet.Game;

/// <summary>
/// The former dialog after a win, which no mode uses any more. The caller must set <see cref="isLastLevel"/> and <see cref="isSubWorldLastLevel"/>
/// before showing it. Rewards are stored when it starts.
/// </summary>
public class WinDialog : Component
{
    private const float ScoreCountDelay = 2.1f;
    private const int FlyingCoins = 10;

    private static readonly PerStage<bool> SubWorldLastLevelFlag = new(), LastLevelFlag = new();

    private readonly PiggyBankSettlement settlement = new();
    private WinCard card = null!;

    /// <summary>The coins for the last level of a sub-world, until they are credited.</summary>
    private int pendingCoins;

    private bool canClose, isLeaving;

    public static bool isSubWorldLastLevel { get => SubWorldLastLevelFlag.Value; set => SubWorldLastLevelFlag.Value = value; }

    /// <summary>Whether the completed level was the newest one, and not a replayed one.</summary>
    public static bool isLastLevel { get => LastLevelFlag.Value; set => LastLevelFlag.Value = value; }

    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    /// <summary>Whether the player has just completed a sub-world for the first time, which brings coins.</summary>
    private static bool EndsSubWorld => isSubWorldLastLevel && isLastLevel;

    /// <summary>Must be called before the dialog can be closed.</summary>
    public void AllowClosing() => canClose = true;

    protected override void OnStart()
    {
        var scores = Data.ScoreData;
        var scoreBefore = scores.All_PlayerScore;
        var gainedPoints = scores.PlayerScore;
        scores.All_PlayerScore = scoreBefore + gainedPoints;
        Data.RankData.Previouslevel++;
        if (EndsSubWorld) AddPendingCoins();
        if (Data.LevelData.CurrentAbsUnlockLevel == 2) Data.GuideData.FirstLevel.Value = true;
        NewWinDialog.RecordWin();

        AddCard(scoreBefore);
        card.Friends.StartFunc(scoreBefore, scoreBefore + gainedPoints);
        EventDispatcher.TriggerEvent(GlobalEvents.ComboStateShow, false, 0);
        if (EndsSubWorld)
        {
            // The coins fly from this button when the player clicks it.
            card.NextButton.Add(new Badge($"+{pendingCoins}"));
            ReportDataManager.SubWorldWinDialogShow();
        }
        if (isLastLevel)
        {
            After(ScoreCountDelay, () => card.CountUp(scoreBefore, scoreBefore + gainedPoints));
            Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        }
        card.Appear(gainedPoints > 0).Then(() =>
        {
            card.Friends.StartOverAnimation();
            Node.AddComponent(settlement).Begin(isNewestLevel: true, gainedPoints, VideoDialog.Offer);
        });
        Node.Add(new PushAdButton(Data.PushAppData.WinIsDisplay(), "win") { Anchor = Anchor.BottomLeft, Position = (96, 110) });
        if (Data.FireBaseData.FBUserID != "") AppFacade.Instance.GetFireBaseManager.UploadMyData();
        Data.RankData.UpLoadInfos(false);
        Data.BigActivitysdata.LevelPassCheckActivity();
        Sound.Instance?.Play(Sound.Others.PanelShow, 1);
    }

    private void AddCard(int score)
    {
        var progress = Data.LevelData;
        var completedLevel = progress.CurrentAbsLevel;
        // After a win, the current level is the next one, unless there is none.
        if (!progress.HasPassAllLevel() || EndsSubWorld) completedLevel--;
        card = Node.Add(new WinCard(completedLevel, score));
        card.NextButton.Click = NextClick;
        card.VideoButton.Click = OnClickVideo;
        card.ShareButton.Click = OnClickShare;
        var videoCoins = Data.BusinessData.ConfigData.ADsConfig?.SubworldRewardVideoConfig?.RewardCoin ?? 0;
        card.VideoButton.Text = $"+{AdManager.RewardCoins(videoCoins)}";
        card.VideoButton.Active = EndsSubWorld && !progress.HasPassAllLevel() && Ads.SubWorldVideoIsAvailable();
    }

    /// <summary>Leaves the dialog. Further clicks have no effect.</summary>
    public void NextClick()
    {
        if (isLeaving) return;
        isLeaving = true;
        card.Buttons.Interactable = false;
        settlement.DropCallback();
        EventDispatcher.TriggerEvent(GlobalEvents.OnHideScoreSlide);
        var newestLevel = Data.LevelData.CurrentAbsUnlockLevel;
        Ads.SetGameLevel(newestLevel);
        if (EndsSubWorld)
        {
            ReportDataManager.SubWorldWinDialogClickNext(card.VideoButton.Active);
            StartCoroutine(CollectCoinsAndGoToMap());
        }
        else if (newestLevel == Data.ButterflyData.FirstUnlockLevel + 1) NewWinDialog.GoToButterflies();
        else StartNextLevel(newestLevel);
        StaticUI.Instance.isWinDialogShowing = false;
        KeelLog.Log.Info(">>>> windilog nextclick");
        EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
    }

    private void StartNextLevel(int newestLevel)
    {
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        if (newestLevel == NewWinDialog.ForcedAdLevel) Ads.ShowInterstitialIgnoreCondition("complete");
        else Ads.ShowInterstitial("complete");
        Close();
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Play);
        Sound.Instance?.Play(Sound.Others.EnterGame, 1);
        Data.ProcessData.Show13UserGuid = false;
    }

    private void OnClickVideo()
    {
        card.VideoButton.Active = false;
        Ads.ShowSubworldRewardVideo();
    }

    private static void OnClickShare() => DialogController.Instance?.ShowDialog(DialogType.ShareScoreDialog);

    public void Close()
    {
        if (!canClose) return;
        Node.Active = false;
        canClose = false;
    }

    protected override void OnDisable() => CreditCoins();

    private void AddPendingCoins()
    {
        pendingCoins = Const.SUBLEVEL_REWARD;
        Data.CurrencyData.AddPending(pendingCoins);
        Data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.sub_world, 0, 0, 0, pendingCoins, isInGame: 1, Data.LevelData.CurrentAbsLevel);
    }

    private void CreditCoins()
    {
        if (pendingCoins > 0) Data.CurrencyData.CreditPending(pendingCoins);
        pendingCoins = 0;
    }

    /// <summary>Lets coins fly to the balance, credits them, and then loads the map.</summary>
    private IEnumerator<Wait> CollectCoinsAndGoToMap()
    {
        var balancePosition = SceneComponents.Find<CoinBalance>()?.Node.Find("CoinPos")?.WorldPosition ?? Stage.UiCamera.WorldPosition;
        for (var i = 0; i < FlyingCoins; i++)
        {
            RubyFly.Send(Node, card.NextButton.WorldPosition, balancePosition, 1);
            yield return Wait.Seconds(0.06f + 0.01f * i);
            // The balance changes while the coins are still flying.
            if (i == FlyingCoins / 2) CreditCoins();
        }
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        Close();
        Data.ProcessData.Show13UserGuid = true;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
    }
}

/// <summary>The dialog after a win in the tournament. It doesn't differ.</summary>
public sealed class WeekRankWinDialog : WinDialog;
