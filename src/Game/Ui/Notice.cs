namespace Quillet.Game;

/// <summary>Banners that slide in from above when a quest is done. They show one after another.</summary>
public sealed class Notice : Component
{
    private const int BeforeMoveY = 100;
    private const int AfterMoveY = -100;
    private const float SlideTime = 0.5f;
    private const float HoldTime = 2;
    private const float Widest = 440;

    private readonly Queue<ANotice> queue = [];
    private readonly Node MessageContent;
    private readonly Label message;
    private readonly Panel leftImage;
    private bool isShowing;

    private Notice(Node content, Label message, Panel leftImage) =>
        (MessageContent, this.message, this.leftImage) = (content, message, leftImage);

    /// <summary>None where no notices can be shown.</summary>
    public static Notice? instance => Front.Find<Notice>();

    public static Node Make()
    {
        var icon = new Panel("Icon") { Picture = "ui/icon-trophy", Size = (76, 76), Anchor = Anchor.Left, X = 64 };
        var message = new Label("Message")
        {
            X = 44, Color = Theme.Ink, Wrap = true,
        };
        var content = new Panel("Notice")
        {
            Picture = "ui/tooltip", Anchor = Anchor.Top, Y = BeforeMoveY, Size = (600, 120), Children = [icon, message],
        };
        return new Node("Notices")
        {
            Anchor = Anchor.Fill, TouchThrough = true, Children = [content], Components = [new Notice(content, message, icon)],
        };
    }

    /// <param name="type">The name of a quest's type, which picks the icon.</param>
    /// <param name="combName">Picks the icon of a combo quest.</param>
    /// <param name="positionEnum">Notices have one place.</param>
    public void ShowMessage(string msg, string type, string combName, int positionEnum = 2, int fontSize = 35)
    {
        if (queue.TryPeek(out var next) && next.msg == msg) return;
        queue.Enqueue(new ANotice(msg, type, combName, fontSize));
        ShowOldestToast();
    }

    protected override void OnEnable() => ShowOldestToast();

    protected override void OnDisable()
    {
        MessageContent.KillTweens();
        (MessageContent.Y, isShowing) = (BeforeMoveY, false);
    }

    private void ShowOldestToast()
    {
        if (isShowing || !Alive || !queue.TryDequeue(out var notice)) return;
        isShowing = true;
        KeelLog.Log.Info("Notice" + notice.msg);
        (message.Text, message.TextSize) = (notice.msg, notice.fontSize);
        message.Balance(Widest);
        MessageContent.Height = Math.Max(message.TextExtent.Y + 44, 120);
        SetTypeImage(notice.type, notice.combName);
        new Sequence(MessageContent)
            .Append(MessageContent.MoveYTo(AfterMoveY, SlideTime).Ease(Ease.BackOut))
            .Pause(HoldTime)
            .Append(MessageContent.MoveYTo(BeforeMoveY, SlideTime).Ease(Ease.BackIn))
            .Then(() =>
            {
                isShowing = false;
                ShowOldestToast();
            });
    }

    /// <summary>Keeps the icon as it is when there is none for the type.</summary>
    private void SetTypeImage(string type, string combName)
    {
        var icon = CUtils.GetEventQuestImageName(type, combName);
        var picture = AppFacade.Instance.GetResourceManager?.LoadLocalAsset<Picture>($"{Const.ActivitysBundleFolder}/{icon}", icon);
        leftImage.Picture = picture ?? leftImage.Picture;
    }

    private sealed record ANotice(string msg, string type, string combName, int fontSize);
}
