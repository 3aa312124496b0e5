namespace Quillet.Game;

/// <summary>Where on the screen a toast shows.</summary>
public enum ToastPositionEnum { high, middle, low, verylow, top }

/// <summary>The scene's short messages. They show one after another.</summary>
public sealed class Toast : Component
{
    private const float FadeTime = 1;
    private const float Widest = 590;

    private readonly Queue<AToast> queue = [];
    private readonly Animator anim;
    private readonly Label message;
    private readonly Panel background;
    private bool isShowing;
    private Coroutine? next;

    private Toast(Panel background, Label message, Animator anim) => (this.background, this.message, this.anim) = (background, message, anim);

    /// <summary>None where no messages can be shown.</summary>
    public static Toast? instance => SceneComponents.Find<Toast>();

    /// <summary>The toast on the screen.</summary>
    public AToast? currentAToast { get; private set; }

    public static Node Create()
    {
        var message = new Label("Message") { Wrap = true };
        var background = new Panel("Toast") { Picture = "ui/toast", Alpha = 0, Children = [message] };
        var clips = background.Add<Animator>()
            .Add("In", () => new Sequence(background)
                .Insert(0, () => background.Scale = (0.8f, 0.8f))
                .Insert(0, background.FadeTo(1, 0.15f))
                .Insert(0, background.ScaleTo(1, 0.35f).Ease(Ease.BackOut)))
            .Add("Out", () => new Sequence(background).Append(background.FadeTo(0, 0.5f)))
            .PlayOnFlag("show", true, "In")
            .PlayOnFlag("show", false, "Out");
        return new Node("Toasts")
        {
            Anchor = Anchor.Fill, TouchThrough = true, Children = [background], Components = [new Toast(background, message, clips)],
        };
    }

    /// <summary>Does nothing for a text that shows now or comes next.</summary>
    public void ShowMessage(string msg, float time = 1.5f, ToastPositionEnum positionEnum = ToastPositionEnum.low, int fontSize = 35)
    {
        KeelLog.Log.Info($"Toast({msg})");
        if (isShowing && currentAToast?.msg == msg)
        {
            KeelLog.Log.Info("repeat toast");
            return;
        }
        if (queue.TryPeek(out var next) && next.msg == msg) return;
        queue.Enqueue(new AToast(msg, time, positionEnum, fontSize));
        ShowOldestToast();
    }

    /// <summary>In place of what shows now.</summary>
    public void ShowImmediately(AToast toast)
    {
        KeelLog.Log.Info("ShowImmediately");
        Show(toast);
    }

    protected override void OnEnable() => ShowOldestToast();

    // Its timers have ended, so nothing else would make room for the next one.
    protected override void OnDisable()
    {
        (isShowing, currentAToast, background.Alpha) = (false, null, 0);
        anim["show"] = false;
    }

    private void ShowOldestToast()
    {
        if (isShowing || !ActiveInHierarchy || !queue.TryDequeue(out var toast)) return;
        currentAToast = toast;
        Show(toast);
    }

    private void Show(AToast toast)
    {
        isShowing = true;
        SetMessage(toast.msg, toast.fontSize);
        background.Y = PositionY(toast.positionEnum);
        anim["show"] = true;
        Next(toast.time, Hide);
    }

    private void Hide()
    {
        anim["show"] = false;
        Next(FadeTime, CompleteHiding);
    }

    private void Next(float seconds, Action call)
    {
        next?.Stop();
        next = After(seconds, call);
    }

    private void CompleteHiding()
    {
        (isShowing, currentAToast) = (false, null);
        ShowOldestToast();
    }

    /// <summary>The plate is as large as the text needs.</summary>
    private void SetMessage(string msg, int fontSize)
    {
        (message.Text, message.TextSize) = (msg, fontSize);
        message.ShrinkWidthToText(Widest);
        background.Size = message.TextExtent + (90, 44);
    }

    private float PositionY(ToastPositionEnum position) => Node.RealSize.Y * position switch
    {
        ToastPositionEnum.high => 0.3f,
        ToastPositionEnum.middle => 0,
        ToastPositionEnum.low => -0.3f,
        // Beside the purse, and above what dialogs show.
        ToastPositionEnum.top => 0.449f,
        _ => -0.45f,
    };

    /// <summary>A toast that waits or shows.</summary>
    public sealed record AToast(string msg, float time, ToastPositionEnum positionEnum, int fontSize);
}
