namespace Quillet.Game;

/// <summary>
/// Banners that slide in from above when a quest is done. They show one after another, between what stands in the upper corners, and
/// wait until dialogs, panels and the card of a win have gone, if need be for the next scene.
/// </summary>
public sealed class Notice : Component
{
    private const int AfterMoveY = -14;
    private const float SlideTime = 0.5f;
    private const float HoldTime = 2, ReadTime = 1;
    private const float Wide = 376, Lowest = 92, Widest = 264;
    private const int LargestText = 25, SmallestText = 20;
    /// <summary>What two lines of the largest text need. A third one would lie over what counts below.</summary>
    private const float TwoLines = LargestText * 2.7f;

    /// <summary>The first one may be showing.</summary>
    private static readonly PerStage<Queue<ANotice>> queue = new(static () => []);

    private readonly Node MessageContent;
    private readonly Label message;
    private readonly Panel leftImage;
    private bool isShowing;
    private double readAt;

    private Notice(Node content, Label message, Panel leftImage) =>
        (MessageContent, this.message, this.leftImage) = (content, message, leftImage);

    /// <summary>Something has the player's eye that a banner would lie over.</summary>
    private bool IsCovered => instance != this
        || StaticUI.Instance is { IsSceneCovered: true } or { halloweenMapLoading.Inloading: true } or { isWinDialogShowing: true }
            or { isMapSidebarShowing: true } or { isMapDailyShowing: true }
        // Its bar of pigs stands there, and fills on arrival.
        || Stage.Scenes.Active == SceneNames.GoldPigMap
        // A hand points at something there, and all else is dark.
        || (Stage.Scenes.Active == SceneNames.Map && StaticUI.Instance is { isUserGuideShowing: true })
        || SceneComponents.Find<MapActivityCanvas>() is { isShowing: true } || HolidayQuestNotice.instance is { IsShowingAtTop: true };

    /// <summary>Above the window.</summary>
    private float BeforeMoveY => MessageContent.Height + 20;

    /// <summary>None where no notices can be shown.</summary>
    public static Notice? instance => SceneComponents.Find<Notice>();

    /// <summary>How far from the middle something comes down between gear and purse, which reaches further in where a window is narrow.</summary>
    public static float HorizontalOffset => Math.Clamp(Canvas.GetFittedSize(Canvas.WordGameSize, null).X / 2 - 414, -54, 0);

    public static Node Create()
    {
        var icon = new Panel("Icon") { Picture = "ui/icon-trophy", Size = (60, 60), Anchor = Anchor.Left, X = 50 };
        var message = new Label("Message")
        {
            X = 36, Color = Theme.Ink, Wrap = true,
        };
        var content = new Panel("Notice")
        {
            Picture = "ui/tooltip", Anchor = Anchor.Top, Pivot = (0.5f, 1), Y = Lowest + 20, Size = (Wide, Lowest), Children = [icon, message],
        };
        return new Node("Notices")
        {
            Anchor = Anchor.Fill, TouchThrough = true, Children = [content], Components = [new Notice(content, message, icon)],
        };
    }

    /// <param name="type">The name of a quest's type, which picks the icon.</param>
    /// <param name="combName">Picks the icon of a combo quest.</param>
    /// <param name="positionEnum">Notices have one place.</param>
    /// <param name="isNews">Whether it still has to be told when it has its turn, or comes again; always if left out.</param>
    public void ShowMessage(string msg, string type, string combName, int positionEnum = 2, int fontSize = 35, Func<bool>? isNews = null)
    {
        // Two quests can say the same.
        if (queue.Value.All(waiting => waiting.msg != msg)) queue.Value.Enqueue(new(msg, type, combName, fontSize, isNews));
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
        (MessageContent.Y, isShowing) = (BeforeMoveY, false);
    }

    /// <summary>It comes again once that has closed, unless there was time to read it.</summary>
    private void Withdraw()
    {
        isShowing = false;
        if (Stage.Clock.Time >= readAt) queue.Value.Dequeue();
        MessageContent.KillTweens();
        MessageContent.MoveYTo(BeforeMoveY, SlideTime / 2);
    }

    private void Show(ANotice notice)
    {
        (isShowing, readAt) = (true, Stage.Clock.Time + SlideTime + ReadTime);
        MessageContent.KillTweens();
        KeelLog.Log.Info("Notice" + notice.msg);
        (message.Text, message.TextSize) = (notice.msg, Math.Min(notice.fontSize, LargestText));
        for (message.Width = Widest; message.TextExtent.Y > TwoLines && message.TextSize > SmallestText;) message.TextSize--;
        message.ShrinkWidthToText(Widest);
        MessageContent.Height = Math.Max(message.TextExtent.Y + 30, Lowest);
        MessageContent.X = HorizontalOffset;
        SetTypeImage(notice.type, notice.combName);
        new Sequence(MessageContent)
            .Append(MessageContent.MoveYTo(AfterMoveY, SlideTime).Ease(Ease.BackOut))
            .AppendInterval(HoldTime)
            .Append(MessageContent.MoveYTo(BeforeMoveY, SlideTime).Ease(Ease.BackIn))
            .Then(() => (isShowing, _) = (false, queue.Value.Dequeue()));
    }

    /// <summary>Keeps the icon as it is when there is none for the type.</summary>
    private void SetTypeImage(string type, string combName)
    {
        var icon = CUtils.GetEventQuestImageName(type, combName);
        var picture = AppFacade.Instance.GetResourceManager?.LoadLocalAsset<Picture>($"{Const.ActivitysBundleFolder}/{icon}", icon);
        leftImage.Picture = picture ?? leftImage.Picture;
    }

    private sealed record ANotice(string msg, string type, string combName, int fontSize, Func<bool>? isNews);
}
