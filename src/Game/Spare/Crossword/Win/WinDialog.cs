namespace Quillet.Game;

/// <summary>
/// The older dialog after a level, which no mode shows any more. Whoever does says first what the level was; from then on it runs by
/// itself. What the win brings is the player's as soon as it starts.
/// </summary>
public class WinDialog : Component
{
    private const float CountStart = 2.1f;
    private const int Coins = 10;

    private static readonly PerStage<bool> _isSubWorldLastLevel = new(), _isLastLevel = new();

    private readonly PiggyBankSettlement settlement = new();
    private WinCard card = null!;
    private int owed;
    private bool isShowing, leaving;

    public static bool isSubWorldLastLevel { get => _isSubWorldLastLevel.Value; set => _isSubWorldLastLevel.Value = value; }
    public static bool isLastLevel { get => _isLastLevel.Value; set => _isLastLevel.Value = value; }

    private static AdManager Ads => AppFacade.Instance.GetAdManager;
    private static bool EndsSubWorld => isSubWorldLastLevel && isLastLevel;

    /// <summary>For those that hide when they close.</summary>
    public void BaseStart() => isShowing = true;

    protected override void OnStart()
    {
        var (level, scores) = (Data.LevelData, Data.ScoreData);
        var (before, gained) = (scores.All_PlayerScore, scores.PlayerScore);
        scores.All_PlayerScore = before + gained;
        Data.RankData.Previouslevel++;
        if (EndsSubWorld) Owe();
        if (level.CurrentAbsUnlockLevel == 2) Data.GuideData.FirstLevel.Value = true;
        NewWinDialog.CollectWinData();

        card = Node.Add(new WinCard(level.CurrentAbsLevel - (!level.HasPassAllLevel() || EndsSubWorld ? 1 : 0), before));
        (card.NextButton.Click, card.Btn_Video.Click, card.ShareButton.Click) = (NextClick, VideoButtonClick, ShareFbBtnClick);
        card.Btn_Video.Text = $"+{AdManager.RewardCoins(Data.BusinessData.ConfigData.ADsConfig?.SubworldRewardVideoConfig?.RewardCoin ?? 0)}";
        card.Btn_Video.Active = EndsSubWorld && !level.HasPassAllLevel() && Ads.SubWorldVideoIsAvailable();
        card.Friends.StartFunc(before, before + gained);
        EventDispatcher.TriggerEvent(GlobalEvents.ComboStateShow, false, 0);
        if (EndsSubWorld)
        {
            // The coins fly from there.
            card.NextButton.Add(new Badge($"+{owed}"));
            ReportDataManager.SubWorldWinDialogShow();
        }
        if (isLastLevel)
        {
            After(CountStart, () => card.Count(before, before + gained));
            Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        }
        card.Appear(gained > 0).Then(() =>
        {
            card.Friends.StartOverAnimation();
            Node.AddComponent(settlement).Begin(newest: true, gained, VideoDialog.Offer);
        });
        Node.Add(new PushAdButton(Data.PushAppData.WinIsDisplay(), "win") { Anchor = Anchor.BottomLeft, Position = (96, 110) });
        if (Data.FireBaseData.FBUserID != "") AppFacade.Instance.GetFireBaseManager.UploadMyData();
        Data.RankData.UpLoadInfos(false);
        Data.BigActivitysdata.LevelPassCheckActivity();
        Sound.instance?.Play(Sound.Others.PanelShow, 1);
    }

    public void NextClick()
    {
        if (leaving) return;
        leaving = true;
        card.Buttons.Interactable = false;
        settlement.ClearCallback();
        EventDispatcher.TriggerEvent(GlobalEvents.OnHideScoreSlide);
        var newest = Data.LevelData.CurrentAbsUnlockLevel;
        Ads.SetGameLevel(newest);
        if (EndsSubWorld)
        {
            ReportDataManager.SubWorldWinDialogClickNext(card.Btn_Video.Active);
            StartCoroutine(CoinFlight());
        }
        else if (newest == Data.ButterflyData.FirstUnlockLevel + 1) NewWinDialog.GoToButterflies();
        else
        {
            AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
            if (newest == NewWinDialog.ForcedAdLevel) Ads.ShowInterstitialIgnoreCondition("complete");
            else Ads.ShowInterstitial("complete");
            Close();
            AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Play);
            Sound.instance?.Play(Sound.Others.EnterGame, 1);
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

    public void ShareFbBtnClick() => DialogController.instance?.ShowDialog(DialogType.ShareScoreDialog);

    public void Close()
    {
        if (isShowing) DoClose();
    }

    public void DoClose() => isShowing = Node.Active = false;

    protected override void OnDisable() => Pay();

    private void Owe()
    {
        owed = Const.SUBLEVEL_REWARD;
        Data.CurrencyData.AddPending(owed);
        Data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.sub_world, 0, 0, 0, owed, isInGame: 1, Data.LevelData.CurrentAbsLevel);
    }

    private void Pay()
    {
        if (owed > 0) Data.CurrencyData.CreditPending(owed);
        owed = 0;
    }

    private IEnumerator<Wait> CoinFlight()
    {
        var purse = SceneComponents.Find<CoinBalance>()?.Node.Find("CoinPos")?.WorldPosition ?? Stage.UiCamera.WorldPosition;
        for (var i = 0; i < Coins; i++)
        {
            RubyFly.Send(Node, card.NextButton.WorldPosition, purse, 1);
            yield return Wait.Seconds(0.06f + 0.01f * i);
            if (i == Coins / 2) Pay();
        }
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        Close();
        Data.ProcessData.Show13UserGuid = true;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
    }
}

/// <summary>That of the tournament, which adds nothing.</summary>
public sealed class WeekRankWinDialog : WinDialog;
