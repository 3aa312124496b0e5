namespace Quillet.Game;

/// <summary>
/// The vertical position of a toast on the screen. "Low" covers the wheel of a crossword level, or the tray of a puzzle game; "High" covers the board.
/// "Top" is at the height of the coin balance.
/// </summary>
public enum ToastPositionEnum { High, Middle, Low, VeryLow, Top }

/// <summary>Shows short messages that disappear by themselves, one after another.</summary>
public sealed class Toast : Component
{
    /// <summary>How many seconds a toast takes to fade out. The next toast appears after that.</summary>
    private const float FadeDuration = 1;

    private const float MaxTextWidth = 590;

    private readonly Queue<ToastMessage> queue = [];
    private readonly Animator animator;
    private readonly Label message;
    private readonly Panel background;
    private bool isShowing;

    /// <summary>Waits until the current toast has to fade out, and then until it has disappeared.</summary>
    private Coroutine? timer;

    private Toast(Panel background, Label message, Animator animator)
    {
        this.background = background;
        this.message = message;
        this.animator = animator;
    }

    /// <summary>The toasts of the current scene; null if the scene can't show any.</summary>
    public static Toast? Instance => SceneComponents.Find<Toast>();

    /// <summary>The toast that is on the screen at the moment.</summary>
    public ToastMessage? currentAToast { get; private set; }

    public static Node Create()
    {
        var message = new Label("Message") { Wrap = true };
        var background = new Panel("Toast") { Picture = "ui/toast", Alpha = 0, Children = [message] };
        var animator = background.Add<Animator>()
            .Add("In", () => new Sequence(background)
                .Insert(0, () => background.Scale = (0.8f, 0.8f))
                .Insert(0, background.FadeTo(1, 0.15f))
                .Insert(0, background.ScaleTo(1, 0.35f).Ease(Ease.BackOut)))
            .Add("Out", () => new Sequence(background).Append(background.FadeTo(0, 0.5f)))
            .PlayOnFlag("show", true, "In")
            .PlayOnFlag("show", false, "Out");
        return new Node("Toasts")
        {
            Anchor = Anchor.Fill, IgnoresPointer = true, Children = [background], Components = [new Toast(background, message, animator)],
        };
    }

    /// <summary>Adds a message to the queue, unless the same message is already on the screen or next in the queue.</summary>
    public void ShowMessage(string text, float seconds = 1.5f, ToastPositionEnum position = ToastPositionEnum.Low, int fontSize = 35)
    {
        KeelLog.Log.Info($"Toast({text})");
        if (isShowing && currentAToast?.Text == text)
        {
            KeelLog.Log.Info("repeat toast");
            return;
        }
        if (queue.TryPeek(out var next) && next.Text == text) return;
        queue.Enqueue(new ToastMessage(text, seconds, position, fontSize));
        ShowOldestToast();
    }

    /// <summary>Replaces the toast on the screen.</summary>
    public void ShowImmediately(ToastMessage toast)
    {
        KeelLog.Log.Info("ShowImmediately");
        Show(toast);
    }

    protected override void OnEnable() => ShowOldestToast();

    // Deactivating the node stops the timer of the current toast. Without this reset, no further toast would be shown.
    protected override void OnDisable()
    {
        isShowing = false;
        currentAToast = null;
        background.Alpha = 0;
        animator.SetFlag("show", false);
    }

    private void ShowOldestToast()
    {
        if (isShowing || !ActiveInHierarchy || !queue.TryDequeue(out var toast)) return;
        currentAToast = toast;
        Show(toast);
    }

    private void Show(ToastMessage toast)
    {
        isShowing = true;
        SetMessage(toast.Text, toast.FontSize);
        background.Y = GetY(toast.Position);
        animator.SetFlag("show", true);
        StartTimer(toast.Duration, Hide);
    }

    private void Hide()
    {
        animator.SetFlag("show", false);
        StartTimer(FadeDuration, CompleteHiding);
    }

    private void StartTimer(float seconds, Action callback)
    {
        timer?.Stop();
        timer = After(seconds, callback);
    }

    private void CompleteHiding()
    {
        isShowing = false;
        currentAToast = null;
        ShowOldestToast();
    }

    /// <summary>Sets the message and adapts the size of the background to it.</summary>
    private void SetMessage(string text, int fontSize)
    {
        message.Text = text;
        message.TextSize = fontSize;
        message.ShrinkWidthToText(MaxTextWidth);
        background.Size = message.TextExtent + (90, 44);
    }

    /// <summary>Returns the vertical distance of a toast from the middle of the screen.</summary>
    private float GetY(ToastPositionEnum position) => Node.RealSize.Y * position switch
    {
        ToastPositionEnum.High => 0.3f,
        ToastPositionEnum.Middle => 0,
        ToastPositionEnum.Low => -0.3f,
        // At the height of the coin balance, above the content of dialogs.
        ToastPositionEnum.Top => 0.449f,
        _ => -0.45f,
    };

    public sealed record ToastMessage(string Text, float Duration, ToastPositionEnum Position, int FontSize);
}
