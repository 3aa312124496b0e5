namespace Quillet.Game;

/// <summary>
/// A lesson in a play scene. Each time it is shown, a new object is created and destroyed afterwards. Changes outside of its own node must be undone
/// in <see cref="Component.OnDisable"/>, which is called however the lesson ends.
/// </summary>
public abstract class NoviceGuide : Component
{
    protected static BaseGame Game => LevelMaster.instance.gamePtr;

    /// <summary>The dark layer over the scene.</summary>
    protected static Spotlight maskImage => LevelMaster.instance.userGuide!.maskImage;

    public Animator? BoardAnimator { get; private set; }

    /// <summary>The name of the animation that hides the board.</summary>
    public string HidingAnimation { get; set; } = "close";

    /// <summary>The card with the lesson's text; null for a lesson without one.</summary>
    protected GuideBoard? Board
    {
        get => field.OrNull();
        set
        {
            field = Node.Add(value!);
            BoardAnimator = value!.Get<Animator>();
            BoardAnimator!.Play("show");
        }
    }

    /// <summary>Called when the lesson begins. The scene is already being darkened.</summary>
    public abstract void StartGuid();

    /// <summary>Called when the lesson ends. The board is moved out of the lesson's node, so that its closing animation can finish.</summary>
    public virtual void CloseBaseBoard()
    {
        Game.CloseUserGuide();
        if (Board is not { } board) return;
        board.SetParent(Node.Parent, keepWorldPosition: true);
        board.IgnoresPointer = true;
        BoardAnimator!.Play(HidingAnimation);
        board.After(BoardAnimator.GetDuration(HidingAnimation), board.Destroy);
    }

    /// <summary>Highlights a node and explains it.</summary>
    protected void Explain(Node target, string text, bool? below = null)
    {
        Node.Add(HighlightCopy.Create(target));
        Board = new GuideBoard(text);
        Board.PointAt(target, below: below);
    }

    protected static void ShowHintBar(bool show) => EventDispatcher.TriggerEvent(GlobalEvents.HideSkills, show);
}
