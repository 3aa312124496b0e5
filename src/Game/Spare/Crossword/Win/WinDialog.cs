namespace Quillet.Game;

/// <summary>
/// The former dialog after a win, which no mode uses any more. The caller must set <see cref="isLastLevel"/> and <see cref="isSubWorldLastLevel"/>
/// before showing it. Rewards are stored when it starts.
/// </summary>
public class WinDialog : Component
{
    private const float ScoreCountDelay = 2.1f;
    private const int FlyingCoins = 10;

    private static readonly PerStage<bool> _isSubWorldLastLevel = new(), _isLastLevel = new();

    private readonly PiggyBankSettlement settlement = new();
    private WinCard card = null!;

    /// <summary>The coins for the last level of a sub-world, until they are credited.</summary>
    private int pendingCoins;

    private bool isShowing, isLeaving;

    public static bool isSubWorldLastLevel { get => _isSubWorldLastLevel.Value; set => _isSubWorldLastLevel.Value = value; }
    public static bool isLastLevel { get => _isLastLevel.Value; set => _isLastLevel.Value = value; }

    private static AdManager Ads => AppFacade.Instance.GetAdManager;
    private static bool EndsSubWorld => isSubWorldLastLevel && isLastLevel;

    /// <summary>Must be called before the dialog can be closed.</summary>
    public void BaseStart() => isShowing = true;

    protected override void OnStart()
    {
        var (level, scores) = (Data.LevelData, Data.ScoreData);
        var (before, gained) = (scores.All_PlayerScore, scores.PlayerScore);
        scores.All_PlayerScore = before + gained;
        Data.RankData.Previouslevel++;
        if (EndsSubWorld) AddPendingCoins();
        if (level.CurrentAbsUnlockLevel == 2) Data.GuideData.FirstLevel.Value = true;
        NewWinDialog.RecordWin();

        card = Node.Add(new WinCard(level.CurrentAbsLevel - (!level.HasPassAllLevel() || EndsSubWorld ? 1 : 0), before));
        card.NextButton.Click = NextClick;
        card.Btn_Video.Click = VideoButtonClick;
        card.ShareButton.Click = ShareFbBtnClick;
        card.Btn_Video.Text = $"+{AdManager.RewardCoins(Data.BusinessData.ConfigData.ADsConfig?.SubworldRewardVideoConfig?.RewardCoin ?? 0)}";
        card.Btn_Video.Active = EndsSubWorld && !level.HasPassAllLevel() && Ads.SubWorldVideoIsAvailable();
        card.Friends.StartFunc(before, before + gained);
        EventDispatcher.TriggerEvent(GlobalEvents.ComboStateShow, false, 0);
        if (EndsSubWorld)
        {
            // The coins fly from this button when the player clicks it.
            card.NextButton.Add(new Badge($"+{pendingCoins}"));
            ReportDataManager.SubWorldWinDialogShow();
        }
        if (isLastLevel)
        {
            After(ScoreCountDelay, () => card.Count(before, before + gained));
            Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        }
        card.Appear(gained > 0).Then(() =>
        {
            card.Friends.StartOverAnimation();
            Node.AddComponent(settlement).Begin(isNewestLevel: true, gained, VideoDialog.Offer);
        });
        Node.Add(new PushAdButton(Data.PushAppData.WinIsDisplay(), "win") { Anchor = Anchor.BottomLeft, Position = (96, 110) });
        if (Data.FireBaseData.FBUserID != "") AppFacade.Instance.GetFireBaseManager.UploadMyData();
        Data.RankData.UpLoadInfos(false);
        Data.BigActivitysdata.LevelPassCheckActivity();
        Sound.Instance?.Play(Sound.Others.PanelShow, 1);
    }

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
            ReportDataManager.SubWorldWinDialogClickNext(card.Btn_Video.Active);
            StartCoroutine(CollectCoinsAndLeave());
        }
        else if (newestLevel == Data.ButterflyData.FirstUnlockLevel + 1) NewWinDialog.GoToButterflies();
        else
        {
            AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
            if (newestLevel == NewWinDialog.ForcedAdLevel) Ads.ShowInterstitialIgnoreCondition("complete");
            else Ads.ShowInterstitial("complete");
            Close();
            AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Play);
            Sound.Instance?.Play(Sound.Others.EnterGame, 1);
            Data.ProcessData.Show13UserGuid = false;
        }
        StaticUI.Instance.isWinDialogShowing = false;
        KeelLog.Log.Info(">>>> windilog nextclick");
        EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
    }

    public void VideoButtonClick()
    {
        card.Btn_Video.Active = false;
        Ads.ShowSubworldRewardVideo();
    }

    public void ShareFbBtnClick() => DialogController.Instance?.ShowDialog(DialogType.ShareScoreDialog);

    public void Close()
    {
        if (isShowing) DoClose();
    }

    public void DoClose()
    {
        Node.Active = false;
        isShowing = false;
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

    /// <summary>Lets coins fly to the balance, credits them, and then goes to the map.</summary>
    private IEnumerator<Wait> CollectCoinsAndLeave()
    {
        var balancePosition = SceneComponents.Find<CoinBalance>()?.Node.Find("CoinPos")?.WorldPosition ?? Stage.UiCamera.WorldPosition;
        for (var i = 0; i < FlyingCoins; i++)
        {
            RubyFly.Send(Node, card.NextButton.WorldPosition, balancePosition, 1);
            yield return Wait.Seconds(0.06f + 0.01f * i);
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
