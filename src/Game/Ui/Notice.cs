namespace Quillet.Game;

/// <summary>
/// Shows banners that slide in at the top of the screen, such as when a quest is complete. They are shown one after another. A banner waits
/// until dialogs, panels and the card of a finished level are gone, if necessary until the next scene.
/// </summary>
public sealed class Notice : Component
{
    private const int AfterMoveY = -14;
    private const float SlideTime = 0.5f;
    /// <summary>How long a banner stays after it has slid in.</summary>
    private const float HoldTime = 2;
    /// <summary>A banner counts as read this long after it has slid in.</summary>
    private const float ReadTime = 1;
    private const float BannerWidth = 376, MinBannerHeight = 92;
    private const float MaxTextWidth = 264;
    private const int MaxTextSize = 25, MinTextSize = 20;
    /// <summary>Room for two lines of the largest text. A third line would cover important things below the banner.</summary>
    private const float MaxTextHeight = MaxTextSize * 2.7f;

    /// <summary>The first notice stays in the queue while it is shown.</summary>
    private static readonly PerStage<Queue<ANotice>> queue = new(static () => []);

    private readonly Node MessageContent;
    private readonly Label message;
    private readonly Panel leftImage;
    private bool isShowing;
    /// <summary>When the present banner counts as read, in <see cref="Clock.Time"/>.</summary>
    private double readAt;

    private Notice(Node content, Label message, Panel leftImage)
    {
        MessageContent = content;
        this.message = message;
        this.leftImage = leftImage;
    }

    /// <summary>Whether a banner would be hidden, or cover something that the player should see.</summary>
    private bool IsCovered => instance != this
        || StaticUI.Instance is { IsSceneCovered: true } or { halloweenMapLoading.Inloading: true } or { isWinDialogShowing: true }
            or { isMapSidebarShowing: true } or { isMapDailyShowing: true }
        // The postcards' map has its progress bar there.
        || Stage.Scenes.Active == SceneNames.GoldPigMap
        // The map is darkened while a tutorial points at something.
        || (Stage.Scenes.Active == SceneNames.Map && StaticUI.Instance is { isUserGuideShowing: true })
        || SceneComponents.Find<MapActivityCanvas>() is { isShowing: true } || HolidayQuestNotice.instance is { IsShowingAtTop: true };

    /// <summary>The banner's position above the upper edge of the screen.</summary>
    private float BeforeMoveY => MessageContent.Height + 20;

    /// <summary>Null if the scene can't show notices.</summary>
    public static Notice? instance => SceneComponents.Find<Notice>();

    /// <summary>
    /// The horizontal position, relative to the middle, of everything that slides in between the settings button and the coin balance. In a narrow
    /// window it is further left, because the balance takes up more room than the button.
    /// </summary>
    public static float HorizontalOffset => Math.Clamp(Canvas.GetFittedSize(Canvas.WordGameSize, null).X / 2 - 414, -54, 0);

    public static Node Create()
    {
        var icon = new Panel("Icon") { Picture = "ui/icon-trophy", Size = (60, 60), Anchor = Anchor.Left, X = 50 };
        var message = new Label("Message") { X = 36, Color = Theme.Ink, Wrap = true };
        var content = new Panel("Notice")
        {
            Picture = "ui/tooltip", Anchor = Anchor.Top, Pivot = (0.5f, 1), Y = MinBannerHeight + 20, Size = (BannerWidth, MinBannerHeight),
            Children = [icon, message],
        };
        return new Node("Notices")
        {
            Anchor = Anchor.Fill, IgnoresPointer = true, Children = [content], Components = [new Notice(content, message, icon)],
        };
    }

    /// <param name="type">The name of a quest's type, which determines the icon.</param>
    /// <param name="comboName">Determines the icon of a combo quest.</param>
    /// <param name="positionEnum">Has no effect: all notices are shown in the same place.</param>
    /// <param name="isStillRelevant">Checked before the notice is shown. It is dropped if this returns false. Null if it never becomes outdated.</param>
    public void ShowMessage(string msg, string type, string comboName, int positionEnum = 2, int fontSize = 35, Func<bool>? isStillRelevant = null)
    {
        // Several quests can have the same message.
        var isWaiting = queue.Value.Any(waiting => waiting.msg == msg);
        if (!isWaiting) queue.Value.Enqueue(new(msg, type, comboName, fontSize, isStillRelevant));
    }

    protected override void OnUpdate()
    {
        while (!isShowing && queue.Value.TryPeek(out var next) && next.isNews?.Invoke() == false) queue.Value.Dequeue();
        if (queue.Value.Count == 0) return;
        if (isShowing && IsCovered) Withdraw();
        else if (!isShowing && !IsCovered) Show(queue.Value.Peek());
    }

    protected override void OnDisable()
    {
        MessageContent.KillTweens();
        MessageContent.Y = BeforeMoveY;
        isShowing = false;
    }

    /// <summary>Hides the banner early. It is shown again later, unless the player had time to read it.</summary>
    private void Withdraw()
    {
        isShowing = false;
        if (Stage.Clock.Time >= readAt) queue.Value.Dequeue();
        MessageContent.KillTweens();
        MessageContent.MoveYTo(BeforeMoveY, SlideTime / 2);
    }

    private void Show(ANotice notice)
    {
        isShowing = true;
        readAt = Stage.Clock.Time + SlideTime + ReadTime;
        MessageContent.KillTweens();
        KeelLog.Log.Info("Notice" + notice.msg);
        message.Text = notice.msg;
        message.TextSize = Math.Min(notice.fontSize, MaxTextSize);
        message.Width = MaxTextWidth;
        while (message.TextExtent.Y > MaxTextHeight && message.TextSize > MinTextSize) message.TextSize--;
        message.ShrinkWidthToText(MaxTextWidth);
        MessageContent.Height = Math.Max(message.TextExtent.Y + 30, MinBannerHeight);
        MessageContent.X = HorizontalOffset;
        SetTypeImage(notice.type, notice.combName);
        new Sequence(MessageContent)
            .Append(MessageContent.MoveYTo(AfterMoveY, SlideTime).Ease(Ease.BackOut))
            .AppendInterval(HoldTime)
            .Append(MessageContent.MoveYTo(BeforeMoveY, SlideTime).Ease(Ease.BackIn))
            .Then(Complete);
    }

    private void Complete()
    {
        queue.Value.Dequeue();
        isShowing = false;
    }

    /// <summary>Sets the icon for a quest's type. If there is none, the icon stays as it is.</summary>
    private void SetTypeImage(string type, string combName)
    {
        var icon = CUtils.GetEventQuestImageName(type, combName);
        var picture = AppFacade.Instance.GetResourceManager?.LoadLocalAsset<Picture>($"{Const.ActivitysBundleFolder}/{icon}", icon);
        leftImage.Picture = picture ?? leftImage.Picture;
    }

    private sealed record ANotice(string msg, string type, string combName, int fontSize, Func<bool>? isNews);
}
