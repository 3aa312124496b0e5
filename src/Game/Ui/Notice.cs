namespace Quillet.Game;

/// <summary>
/// Shows banners at the top of the screen, such as when a quest is complete. They appear one after another. A banner waits while a dialog, a panel or
/// the result of a finished level is shown, if necessary until the next scene.
/// </summary>
public sealed class Notice : Component
{
    private const float SlideDuration = 0.5f;

    /// <summary>How many seconds a banner stays on the screen after it has slid in.</summary>
    private const float HoldDuration = 2;

    /// <summary>A banner that was visible for this many seconds counts as read and isn't shown again.</summary>
    private const float MinReadDuration = 1;

    /// <summary>If half of the screen is at least this wide, banners are in its middle. In a narrower window, they are further left.</summary>
    private const float MinHalfWidthToCenter = 414;

    private const float MaxShiftToLeft = 54;

    /// <summary>The notices that wait to be shown. The first one may already be on the screen.</summary>
    private static readonly PerStage<Queue<PendingNotice>> Queue = new(static () => []);

    private readonly NoticeBanner banner = new();
    private bool isShowing;

    /// <summary>The <see cref="Clock.Time"/> from which the current banner counts as read.</summary>
    private double readTime;

    /// <summary>Whether a banner must wait, because it would be hidden or would cover something important.</summary>
    private bool IsCovered => Instance != this || IsPanelOpen || IsPlaceNeeded;

    /// <summary>Whether a dialog, a panel, the curtain between scenes or the result of a level is shown.</summary>
    private static bool IsPanelOpen =>
        StaticUI.Instance is { IsSceneCovered: true } or { halloweenMapLoading.Inloading: true } or { isWinDialogShowing: true }
            or { isMapSidebarShowing: true } or { isMapDailyShowing: true }
        || SceneComponents.Find<MapActivityCanvas>() is { isShowing: true };

    /// <summary>Whether the scene shows something else where the banner would be.</summary>
    private static bool IsPlaceNeeded
    {
        get
        {
            // The map of the postcards has its progress bar at the top.
            if (Stage.Scenes.Active == SceneNames.GoldPigMap) return true;
            // While a tutorial points at something on the map, the rest of the map is darkened.
            if (Stage.Scenes.Active == SceneNames.Map && StaticUI.Instance is { isUserGuideShowing: true }) return true;
            return HolidayQuestNotice.Instance is { IsShowingAtTop: true };
        }
    }

    /// <summary>The notices of the current scene; null if the scene can't show any.</summary>
    public static Notice? Instance => SceneComponents.Find<Notice>();

    /// <summary>
    /// The horizontal position of banners, relative to the middle of the screen. They must fit between the settings button and the coin balance. In a
    /// narrow window, they are further left, because the coin balance is wider than the button.
    /// </summary>
    public static float HorizontalOffset
    {
        get
        {
            var halfScreenWidth = Canvas.GetFittedSize(Canvas.WordGameSize, null).X / 2;
            return Math.Clamp(halfScreenWidth - MinHalfWidthToCenter, -MaxShiftToLeft, 0);
        }
    }

    public static Node Create()
    {
        var notices = new Notice();
        return new Node("Notices") { Anchor = Anchor.Fill, IgnoresPointer = true, Children = [notices.banner], Components = [notices] };
    }

    /// <summary>Shows a notice after those that are waiting already.</summary>
    /// <param name="questType">The name of a quest's type, which determines the icon.</param>
    /// <param name="comboName">Determines the icon of a combo quest.</param>
    /// <param name="isStillRelevant">Checked before the notice is shown. It is dropped if this returns false. Null if it never becomes outdated.</param>
    public void ShowMessage(string text, string questType, string comboName, int fontSize = 35, Func<bool>? isStillRelevant = null)
    {
        // Several quests can have the same message.
        var isWaiting = Queue.Value.Any(waiting => waiting.Text == text);
        if (!isWaiting) Queue.Value.Enqueue(new(text, questType, comboName, fontSize, isStillRelevant));
    }

    protected override void OnUpdate()
    {
        if (!isShowing) DropOutdated();
        if (Queue.Value.Count == 0) return;
        if (isShowing && IsCovered) Withdraw();
        else if (!isShowing && !IsCovered) Show(Queue.Value.Peek());
    }

    protected override void OnDisable()
    {
        banner.KillTweens();
        banner.Hide();
        isShowing = false;
    }

    /// <summary>Removes notices from the front of the queue that are no longer relevant.</summary>
    private static void DropOutdated()
    {
        while (Queue.Value.TryPeek(out var next) && next.IsStillRelevant?.Invoke() == false) Queue.Value.Dequeue();
    }

    /// <summary>Hides the banner because something covers it. The banner is shown again later, unless the player had time to read it.</summary>
    private void Withdraw()
    {
        isShowing = false;
        if (Stage.Clock.Time >= readTime) Queue.Value.Dequeue();
        banner.KillTweens();
        banner.SlideOut(SlideDuration / 2);
    }

    private void Show(PendingNotice notice)
    {
        isShowing = true;
        readTime = Stage.Clock.Time + SlideDuration + MinReadDuration;
        banner.KillTweens();
        KeelLog.Log.Info("Notice" + notice.Text);
        banner.SetContent(notice.Text, notice.FontSize, FindIcon(notice));
        banner.X = HorizontalOffset;
        new Sequence(banner)
            .Append(banner.SlideIn(SlideDuration))
            .AppendInterval(HoldDuration)
            .Append(banner.SlideOut(SlideDuration).Ease(Ease.BackIn))
            .Then(Complete);
    }

    private void Complete()
    {
        Queue.Value.Dequeue();
        isShowing = false;
    }

    /// <summary>Returns the icon for a type of quest; null if there is none.</summary>
    private static Picture? FindIcon(PendingNotice notice)
    {
        var name = CUtils.GetEventQuestImageName(notice.QuestType, notice.ComboName);
        return AppFacade.Instance.GetResourceManager?.LoadLocalAsset<Picture>($"{Const.ActivitysBundleFolder}/{name}", name);
    }

    private sealed record PendingNotice(string Text, string QuestType, string ComboName, int FontSize, Func<bool>? IsStillRelevant);
}
