namespace Quillet.Game;

/// <summary>
/// The panel with the daily gifts of the current round. It scrolls to today's gift and claims it automatically. If the player closes the panel early,
/// the gift is claimed as well.
/// </summary>
public sealed partial class DailySignController() : CardPanel("Daily gifts", Theme.Green)
{
    /// <summary>In seconds.</summary>
    private const float ScrollDelay = 1, ScrollDuration = 1, FastScrollDuration = 0.1f, ClaimDelay = 0.5f, FadeDuration = 0.5f;

    /// <summary>The panel's opacity while the dialog above it shows the gift.</summary>
    private const float FadedAlpha = 0.1f;

    /// <summary>How many rows the panel scrolls down to today's gift.</summary>
    private const int ScrolledRows = 7;

    private DailySignItem[] rows = [];
    private Tween? scrollTween;

    /// <summary>Whether the player has pressed anything, which shortens or stops the animation.</summary>
    private bool wasAnythingPressed;

    /// <summary>Whether this panel has claimed today's gift, or tried to.</summary>
    private bool isGiftClaimed;

    /// <summary>The row of the gift that can be claimed. Null if there is none.</summary>
    private DailySignItem? ClaimableRow => Array.Find(rows, static row => row.itemState == SignItemState.ClaimableNow);

    /// <summary>The index of today's gift: the next one if it can be claimed, or else the one that was claimed last.</summary>
    private static int TodayIndex => isCanClaim() ? Player.DailySignClaimCount : Player.DailySignClaimCount - 1;

    public static Node Create() => new DailySignController().CreateNode();

    /// <summary>Claims today's gift and shows it.</summary>
    private void ClaimAndShowGift()
    {
        isGiftClaimed = true;
        if (Claim() is { } gift)
        {
            Sound.Instance?.Play(Sound.Others.SignClaim, 1);
            Card.FadeTo(FadedAlpha, FadeDuration);
            DailyGiftDialog dialog = gift.UnlocksMultiHint ? new Hint3UnlockDialog() : new DailyGiftClaimDialog();
            dialog.ShowGift(this, gift.Day, $"{gift.DayNumber}", OnGiftClosed);
        }
        else
        {
            Toast.Instance?.ShowMessage("Your computer's clock seems to be wrong.\nPlease set it and try again.", 3, ToastPositionEnum.Middle, 50);
            UpdateItemState();
        }
        EventDispatcher.TriggerEvent(GlobalEvents.DailySignStateChanged);
        EventDispatcher.TriggerEvent(GlobalEvents.DailySignClaimClicked);
    }

    private void ClaimIfDue()
    {
        if (ClaimableRow is not null) ClaimAndShowGift();
    }

    /// <summary>Updates the rows of all days.</summary>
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

    private static SignItemState GetState(int dayIndex)
    {
        var nextIndex = Player.DailySignClaimCount;
        if (dayIndex < nextIndex) return SignItemState.Claimed;
        if (dayIndex > nextIndex) return SignItemState.Later;
        return isCanClaim() ? SignItemState.ClaimableNow : SignItemState.Next;
    }

    /// <summary>Called when the dialog with the gift has closed. Shows the panel again and closes it.</summary>
    private void OnGiftClosed()
    {
        if (!this.Exists()) return;
        UpdateItemState();
        Card.FadeTo(1, FadeDuration / 2);
        After(FadeDuration, () => Mapsidebar?.HidePanel());
    }

    private static void ShowHelp() => DialogController.Instance?.ShowDialog(DialogType.DailySignHelp);

    protected override void OnStart()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.RedDot, false);
        // Today's row is wider than the card, so it needs a wider scroll area.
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
        // If a save from another computer was loaded since the panel opened, the gift may be claimed already.
        if (!isGiftClaimed && isCanClaim())
        {
            // If the whole map is being closed, no dialog can show the gift.
            if (Mapsidebar is { ActiveInHierarchy: true }) ClaimIfDue();
            else if (ClaimableRow is not null) Claim();
        }
        EventDispatcher.TriggerEvent(GlobalEvents.RedDot, true);
    }

    /// <summary>Lists the gifts. If today's gift can be claimed, scrolls down to it and claims it.</summary>
    private IEnumerator<Wait> ShowGifts()
    {
        var days = GetCurDailyGiftRoundData().Items;
        rows = [.. days.Select((day, i) => new DailySignItem(i, day, i + 1 == days.Length) { OnClaim = ClaimIfDue })];
        UpdateItemState();
        // The last day is at the top.
        foreach (var row in rows.Reverse()) Card.Rows.Add(row);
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
            .Then(ClaimIfDue);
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

    /// <summary>Counts how often the panel was shown with an unclaimed gift.</summary>
    private static void CountPanelOpening()
    {
        ReportDataManager.DailySignShow();
        var previousCount = CPlayerPrefs.GetInt(PrefKeys.PlayerDailySignPanelShowTimes);
        CPlayerPrefs.SetInt(PrefKeys.PlayerDailySignPanelShowTimes, isCanClaim() ? previousCount + 1 : 0);
        if (previousCount == 0) EventDispatcher.TriggerEvent(GlobalEvents.DailySignMustClaim);
    }
}
