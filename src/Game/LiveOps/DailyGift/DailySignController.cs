namespace Quillet.Game;

/// <summary>
/// The panel with the gifts of all days of the round. It rolls to today's and takes it then; if the player is faster, when it closes.
/// </summary>
public sealed partial class DailySignController() : CardPanel("Daily gifts", Theme.Green)
{
    private const float Arrival = 1, Roll = 1, QuickRoll = 0.1f, Look = 0.5f, Rest = 0.5f, Faint = 0.1f;
    /// <summary>From so many rows above it rolls down to today's.</summary>
    private const int RowsAbove = 7;

    private DailySignItem[] itemArr = [];
    private Tween? tweener;
    private bool stopScroll, playerGetGifted;

    private DailySignItem? currentRewardGiftItem => Array.Find(itemArr, static item => item.itemState == SignItemState.to_claim);

    public static Node Create() => new DailySignController().CreateNode();

    /// <summary>Takes today's gift, and shows what is in it.</summary>
    public void OnClaimClicked()
    {
        playerGetGifted = true;
        if (Claim() is { } gift)
        {
            Sound.instance?.Play(Sound.Others.SignClaim, 1);
            Card.FadeTo(Faint, Rest);
            DailyGiftDialog dialog = gift.UnlocksMultiHint ? new Hint3UnlockDialog() : new DailyGiftClaimDialog();
            dialog.ShowGift(this, gift.Day, $"{gift.DayNumber}", ShowGetGiftAnim);
        }
        else
        {
            Toast.instance?.ShowMessage("Your computer's clock seems to be wrong.\nPlease set it and try again.", 3, ToastPositionEnum.middle, 50);
            UpdateItemState();
        }
        EventDispatcher.TriggerEvent(GlobalEvents.DailySignStateChanged);
        EventDispatcher.TriggerEvent(GlobalEvents.DailySignClaimClicked);
    }

    public void GetRewardGift()
    {
        if (currentRewardGiftItem is not null) OnClaimClicked();
    }

    /// <summary>Shows the days as they are now.</summary>
    public void UpdateItemState()
    {
        var (next, left) = (Player.DailySignClaimCount, GetClaimTimeSpan());
        for (var i = 0; i < itemArr.Length; i++)
        {
            var state = i < next ? SignItemState.claimed : i > next ? SignItemState.none : isCanClaim() ? SignItemState.to_claim : SignItemState.wait_claim;
            itemArr[i].SetState(state, state == SignItemState.to_claim || (i + 1 == next && !isCanClaim()));
            if (state == SignItemState.wait_claim) itemArr[i].UpdateCountdown(left);
        }
    }

    /// <summary>The gift has been seen, so the map comes back.</summary>
    public void ShowGetGiftAnim()
    {
        if (!this.Exists()) return;
        UpdateItemState();
        Card.FadeTo(1, Rest / 2);
        After(Rest, () => Mapsidebar?.HidePanel());
    }

    public void OnHelpClicked() => DialogController.instance?.ShowDialog(DialogType.DailySignHelp);

    protected override void OnStart()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.RedDot, false);
        // Today's row is wider than the card.
        Card.Scroller.Width = 100;
        Card.Rows.Padding = (0, 50, 0, 30);
        Card.Add(new HelpButton(OnHelpClicked));
        StartCoroutine(Init());
    }

    protected override void OnUpdate()
    {
        if (!Stage.Input.WasAnythingPressed) return;
        stopScroll = true;
        tweener?.Kill();
    }

    protected override void OnDestroy()
    {
        // Another computer's game may have come meanwhile, in which it was taken.
        if (!playerGetGifted && isCanClaim())
        {
            // Where the whole map goes, nobody is left to look at it.
            if (Mapsidebar is { ActiveInHierarchy: true }) GetRewardGift();
            else if (currentRewardGiftItem is not null) Claim();
        }
        EventDispatcher.TriggerEvent(GlobalEvents.RedDot, true);
    }

    private IEnumerator<Wait> Init()
    {
        var days = GetCurDailyGiftRoundData().Items;
        itemArr = [.. days.Select((day, i) => new DailySignItem(i, day, i + 1 == days.Length) { OnClaim = GetRewardGift })];
        UpdateItemState();
        // The last day stands on top.
        foreach (var item in itemArr.Reverse()) Card.Rows.Add(item);
        var today = itemArr[Math.Max(Player.DailySignClaimCount - (isCanClaim() ? 0 : 1), 0)];
        Card.Scroller.ScrollTo(today);
        var aim = Card.Scroller.Offset;
        StartCoroutine(CountDown());
        CountShowing();
        if (!isCanClaim()) yield break;

        // Today's row is higher than the others.
        var row = itemArr.Min(static item => item.Height) + Card.Rows.Spacing;
        Card.Scroller.Offset = (0, Math.Max(aim.Y - RowsAbove * row, 0));
        yield return Wait.Seconds(Arrival);
        var hurries = stopScroll;
        tweener = new Sequence(Card).Append(Card.Scroller.ScrollTo(aim, hurries ? QuickRoll : Roll)).AppendInterval(hurries ? 0 : Look).Then(GetRewardGift);
    }

    private IEnumerator<Wait> CountDown()
    {
        while (true)
        {
            var waited = !isCanClaim();
            yield return Wait.Seconds(1);
            UpdateItemState();
            if (waited && isCanClaim()) EventDispatcher.TriggerEvent(GlobalEvents.DailySignStateChanged);
        }
    }

    private static void CountShowing()
    {
        ReportDataManager.DailySignShow();
        var before = CPlayerPrefs.GetInt(PrefKeys.PlayerDailySignPanelShowTimes);
        CPlayerPrefs.SetInt(PrefKeys.PlayerDailySignPanelShowTimes, isCanClaim() ? before + 1 : 0);
        if (before == 0) EventDispatcher.TriggerEvent(GlobalEvents.DailySignMustClaim);
    }
}
