namespace Quillet.Game;

/// <summary>
/// A tutorial that explains a part of the game during a level. A new object is created each time the tutorial is shown, and destroyed afterwards.
/// Changes outside its own node must be undone in <see cref="Component.OnDisable"/>, which is called however the tutorial ends.
/// </summary>
public abstract class NoviceGuide : Component
{
    protected static BaseGame Game => LevelMaster.Instance.gamePtr;

    /// <summary>The dark layer over the scene during the tutorial.</summary>
    protected static Spotlight maskImage => LevelMaster.Instance.userGuide!.maskImage;

    /// <summary>The card with the tutorial's text; null if the tutorial has none. Setting this property shows the card.</summary>
    protected GuideBoard? Board
    {
        get => field.OrNull();
        set
        {
            field = Node.Add(value!);
            value!.Get<Animator>()!.Play(GuideBoard.ShowClip);
        }
    }

    /// <summary>Called when the tutorial begins, while the scene is being darkened.</summary>
    public abstract void StartGuid();

    /// <summary>Called when the tutorial ends. The card is moved out of the tutorial's node, so that its closing animation can finish.</summary>
    public virtual void CloseBaseBoard()
    {
        Game.CloseUserGuide();
        if (Board is not { } board) return;
        board.SetParent(Node.Parent, keepWorldPosition: true);
        board.IgnoresPointer = true;
        var animator = board.Get<Animator>()!;
        animator.Play(GuideBoard.CloseClip);
        board.After(animator.GetDuration(GuideBoard.CloseClip), board.Destroy);
    }

    /// <summary>Highlights a node and shows a text that explains it.</summary>
    protected void Explain(Node target, string text, bool? below = null)
    {
        Node.Add(HighlightCopy.Create(target));
        Board = new GuideBoard(text);
        Board.PointAt(target, below: below);
    }

    /// <summary>Shows or hides the hint buttons.</summary>
    protected static void ShowHintBar(bool show) => EventDispatcher.TriggerEvent(GlobalEvents.HideSkills, show);
}
