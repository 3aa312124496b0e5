namespace Quillet.Game;

/// <summary>
/// Shows banners at the top of the screen, such as when a quest is complete. They appear one after another. A banner waits while a dialog, a panel or
/// the result of a finished level is shown, if necessary until the next scene.
/// </summary>
public sealed class Notice : Component
{
    private const int VisibleY = -14;

    /// <summary>The free space between a hidden banner and the upper edge of the screen.</summary>
    private const float HiddenGap = 20;

    private const float SlideDuration = 0.5f;

    /// <summary>How many seconds a banner stays on the screen after it has slid in.</summary>
    private const float HoldDuration = 2;

    /// <summary>A banner that was visible for this many seconds counts as read and isn't shown again.</summary>
    private const float MinReadDuration = 1;

    private const float BannerWidth = 376;
    private const float MinBannerHeight = 92;

    /// <summary>If half of the screen is at least this wide, banners are in its middle. In a narrower window, they are further left.</summary>
    private const float MinHalfWidthToCenter = 414;

    private const float MaxShiftToLeft = 54;
    private const float MaxTextWidth = 264;
    private const int MaxTextSize = 25;
    private const int MinTextSize = 20;

    /// <summary>The height of two lines of the largest text. A third line would cover important things below the banner.</summary>
    private const float MaxTextHeight = MaxTextSize * 2.7f;

    /// <summary>The notices that wait to be shown. The first one may already be on the screen.</summary>
    private static readonly PerStage<Queue<PendingNotice>> Queue = new(static () => []);

    private readonly Node banner;
    private readonly Label message;
    private readonly Panel icon;
    private bool isShowing;

    /// <summary>The <see cref="Clock.Time"/> from which the current banner counts as read.</summary>
    private double readTime;

    private Notice(Node banner, Label message, Panel icon)
    {
        this.banner = banner;
        this.message = message;
        this.icon = icon;
    }

    /// <summary>Whether a banner must wait, because it would be hidden or would cover something important.</summary>
    private bool IsCovered
    {
        get
        {
            if (Instance != this) return true;
            var ui = StaticUI.Instance;
            if (ui is { IsSceneCovered: true } or { halloweenMapLoading.Inloading: true } or { isWinDialogShowing: true })
                return true;
            if (ui is { isMapSidebarShowing: true } or { isMapDailyShowing: true }) return true;

            // The map of the postcards has its progress bar where the banner would be.
            if (Stage.Scenes.Active == SceneNames.GoldPigMap) return true;
            // While a tutorial points at something on the map, the rest of the map is darkened.
            if (Stage.Scenes.Active == SceneNames.Map && ui is { isUserGuideShowing: true }) return true;
            return SceneComponents.Find<MapActivityCanvas>() is { isShowing: true } || HolidayQuestNotice.Instance is { IsShowingAtTop: true };
        }
    }

    /// <summary>The banner's position while it is hidden above the upper edge of the screen.</summary>
    private float HiddenY => banner.Height + HiddenGap;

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
        var icon = new Panel("Icon") { Picture = "ui/icon-trophy", Size = (60, 60), Anchor = Anchor.Left, X = 50 };
        var message = new Label("Message") { X = 36, Color = Theme.Ink, Wrap = true };
        var banner = new Panel("Notice")
        {
            Picture = "ui/tooltip", Anchor = Anchor.Top, Pivot = (0.5f, 1), Y = MinBannerHeight + HiddenGap, Size = (BannerWidth, MinBannerHeight),
            Children = [icon, message],
        };
        return new Node("Notices")
        {
            Anchor = Anchor.Fill, IgnoresPointer = true, Children = [banner], Components = [new Notice(banner, message, icon)],
        };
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
        banner.Y = HiddenY;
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
        banner.MoveYTo(HiddenY, SlideDuration / 2);
    }

    private void Show(PendingNotice notice)
    {
        isShowing = true;
        readTime = Stage.Clock.Time + SlideDuration + MinReadDuration;
        banner.KillTweens();
        KeelLog.Log.Info("Notice" + notice.Text);
        message.Text = notice.Text;
        message.TextSize = Math.Min(notice.FontSize, MaxTextSize);
        message.Width = MaxTextWidth;
        while (message.TextExtent.Y > MaxTextHeight && message.TextSize > MinTextSize) message.TextSize--;
        message.ShrinkWidthToText(MaxTextWidth);
        banner.Height = Math.Max(message.TextExtent.Y + 30, MinBannerHeight);
        banner.X = HorizontalOffset;
        SetIcon(notice.QuestType, notice.ComboName);
        new Sequence(banner)
            .Append(banner.MoveYTo(VisibleY, SlideDuration).Ease(Ease.BackOut))
            .AppendInterval(HoldDuration)
            .Append(banner.MoveYTo(HiddenY, SlideDuration).Ease(Ease.BackIn))
            .Then(Complete);
    }

    private void Complete()
    {
        Queue.Value.Dequeue();
        isShowing = false;
    }

    /// <summary>Shows the icon for a type of quest. If there is no such icon, the old one stays.</summary>
    private void SetIcon(string questType, string comboName)
    {
        var name = CUtils.GetEventQuestImageName(questType, comboName);
        var picture = AppFacade.Instance.GetResourceManager?.LoadLocalAsset<Picture>($"{Const.ActivitysBundleFolder}/{name}", name);
        if (picture is not null) icon.Picture = picture;
    }

    private sealed record PendingNotice(string Text, string QuestType, string ComboName, int FontSize, Func<bool>? IsStillRelevant);
}
