namespace Quillet.Game;

/// <summary>The panel that lists the daily gifts. It scrolls to today's gift and claims it automatically, even if the player closes the panel early.</summary>
public sealed partial class DailySignController() : CardPanel("Daily gifts", Theme.Green)
{
    /// <summary>Durations and delays in seconds.</summary>
    private const float ScrollDelay = 1, ScrollDuration = 1, FastScrollDuration = 0.1f, ClaimDelay = 0.5f, FadeDuration = 0.5f;

    /// <summary>The panel's opacity while a dialog in front of it shows the gift.</summary>
    private const float FadedAlpha = 0.1f;

    /// <summary>The panel opens this number of rows above today's gift, and then scrolls down to it.</summary>
    private const int ScrolledRows = 7;

    private DailySignItem[] rows = [];
    private Tween? scrollTween;

    /// <summary>Whether the player has pressed anything since the panel opened. The panel then scrolls faster, or stops scrolling.</summary>
    private bool wasAnythingPressed;

    private bool hasTriedToClaim;

    /// <summary>The index of today's gift, whether the player has already claimed it or not.</summary>
    private static int TodayIndex => isCanClaim() ? Player.DailySignClaimCount : Player.DailySignClaimCount - 1;

    private bool HasClaimableRow => Array.Exists(rows, static row => row.itemState == SignItemState.ClaimableNow);

    public static Node Create() => new DailySignController().CreateNode();

    /// <summary>Updates the rows of all daily gifts, and the countdown to the next one.</summary>
    public void UpdateItemState()
    {
        var timeLeft = GetClaimTimeSpan();
        var todayIndex = TodayIndex;
        for (var i = 0; i < rows.Length; i++)
        {
            var state = GetState(i);
            rows[i].SetState(state, isTodaysGift: i == todayIndex);
            if (state == SignItemState.Next) rows[i].UpdateCountdown(timeLeft);
        }
    }

    protected override void OnStart()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.RedDot, false);
        // The row of today's gift is wider than the panel's card, so the card needs a wider scroll area.
        Card.Scroller.Width = 100;
        Card.Rows.Padding = (0, 50, 0, 30);
        Card.Add(new HelpButton(ShowHelp));
        StartCoroutine(ShowGifts());
    }

    protected override void OnUpdate()
    {
        if (!Stage.Input.WasAnythingPressed) return;
        wasAnythingPressed = true;
        scrollTween?.Kill();
    }

    protected override void OnDestroy()
    {
        // The gift may already be claimed if a saved game from another computer was loaded while the panel was open.
        var isGiftLeft = !hasTriedToClaim && isCanClaim() && HasClaimableRow;
        if (isGiftLeft) ClaimOnClose();
        EventDispatcher.TriggerEvent(GlobalEvents.RedDot, true);
    }

    /// <summary>Claims today's gift. If the whole map is closing, no dialog can show the gift any more, so it is credited without being shown.</summary>
    private void ClaimOnClose()
    {
        if (Mapsidebar is { ActiveInHierarchy: true }) ClaimAndShowGift();
        else Claim();
    }

    private static void ShowHelp() => DialogController.Instance?.ShowDialog(DialogType.DailySignHelp);

    /// <summary>Lists the gifts. If today's gift can be claimed, scrolls down to it and claims it.</summary>
    private IEnumerator<Wait> ShowGifts()
    {
        AddRows();
        Card.Scroller.ScrollTo(rows[Math.Max(TodayIndex, 0)]);
        var todayOffset = Card.Scroller.Offset;
        StartCoroutine(UpdateEverySecond());
        CountPanelOpening();
        if (!isCanClaim()) yield break;

        // The height of an ordinary row. Today's row and those of special days are larger.
        var rowHeight = rows.Min(static row => row.Height) + Card.Rows.Spacing;
        Card.Scroller.Offset = (0, Math.Max(todayOffset.Y - ScrolledRows * rowHeight, 0));
        yield return Wait.Seconds(ScrollDelay);
        var isFast = wasAnythingPressed;
        scrollTween = new Sequence(Card)
            .Append(Card.Scroller.ScrollTo(todayOffset, isFast ? FastScrollDuration : ScrollDuration))
            .AppendInterval(isFast ? 0 : ClaimDelay)
            .Then(ClaimToday);
    }

    /// <summary>Adds a row for each daily gift. The last day is at the top.</summary>
    private void AddRows()
    {
        var days = GetCurDailyGiftRoundData().Items;
        rows = [.. days.Select((day, i) => new DailySignItem(i, day, isLast: i == days.Length - 1) { OnClaim = ClaimToday })];
        UpdateItemState();
        foreach (var row in rows.Reverse()) Card.Rows.Add(row);
    }

    private static SignItemState GetState(int dayIndex)
    {
        var nextIndex = Player.DailySignClaimCount;
        if (dayIndex < nextIndex) return SignItemState.Claimed;
        if (dayIndex > nextIndex) return SignItemState.Later;
        return isCanClaim() ? SignItemState.ClaimableNow : SignItemState.Next;
    }

    private IEnumerator<Wait> UpdateEverySecond()
    {
        while (true)
        {
            var wasWaiting = !isCanClaim();
            yield return Wait.Seconds(1);
            UpdateItemState();
            if (wasWaiting && isCanClaim()) EventDispatcher.TriggerEvent(GlobalEvents.DailySignStateChanged);
        }
    }

    /// <summary>Counts how often the player has opened the panel while a gift could be claimed.</summary>
    private static void CountPanelOpening()
    {
        ReportDataManager.DailySignShow();
        var previousCount = CPlayerPrefs.GetInt(PrefKeys.PlayerDailySignPanelShowTimes);
        CPlayerPrefs.SetInt(PrefKeys.PlayerDailySignPanelShowTimes, isCanClaim() ? previousCount + 1 : 0);
        if (previousCount == 0) EventDispatcher.TriggerEvent(GlobalEvents.DailySignMustClaim);
    }

    /// <summary>Called when the panel has scrolled to today's gift, or when the player clicks the gift.</summary>
    private void ClaimToday()
    {
        if (HasClaimableRow) ClaimAndShowGift();
    }

    private void ClaimAndShowGift()
    {
        hasTriedToClaim = true;
        if (Claim() is { } gift) ShowGift(gift);
        else
        {
            Toast.Instance?.ShowMessage("Your computer's clock seems to be wrong.\nPlease set it and try again.", 3, ToastPositionEnum.Middle, 50);
            UpdateItemState();
        }
        EventDispatcher.TriggerEvent(GlobalEvents.DailySignStateChanged);
        EventDispatcher.TriggerEvent(GlobalEvents.DailySignClaimClicked);
    }

    private void ShowGift(DailyGift gift)
    {
        Sound.Instance?.Play(Sound.Others.SignClaim, 1);
        Card.FadeTo(FadedAlpha, FadeDuration);
        DailyGiftDialog dialog = gift.UnlocksMultiHint ? new Hint3UnlockDialog() : new DailyGiftClaimDialog();
        dialog.ShowGift(this, gift.Day, $"{gift.DayNumber}", OnGiftClosed);
    }

    /// <summary>Called when the dialog with the gift has closed. Shows the updated panel for a moment, then closes it.</summary>
    private void OnGiftClosed()
    {
        if (!this.Exists()) return;
        UpdateItemState();
        Card.FadeTo(1, FadeDuration / 2);
        After(FadeDuration, () => Mapsidebar?.HidePanelAutomatically());
    }
}
