namespace Quillet.Game;

/// <summary>
/// A lesson of the play screen. It is made for one showing and goes with its node; whatever it changes outside of itself, it
/// changes back in <see cref="Component.OnDisable"/>, which is called however it ends.
/// </summary>
public abstract class NoviceGuide : Component
{
    protected static BaseGame Game => LevelMaster.instance.gamePtr;

    /// <summary>What darkens the screen.</summary>
    protected static Spotlight maskImage => LevelMaster.instance.userGuide!.maskImage;

    public Animator? BaseBoardAni { get; private set; }
    /// <summary>The clip with which the board goes.</summary>
    public string hidingAnimation { get; set; } = "close";

    /// <summary>What the board shows; none for a lesson without words.</summary>
    protected GuideBoard? Board
    {
        get => field.OrNull();
        set
        {
            field = Node.Add(value!);
            BaseBoardAni = value!.Get<Animator>();
            BaseBoardAni!.Play("show");
        }
    }

    /// <summary>The lesson begins. The screen is dark by now.</summary>
    public abstract void StartGuid();

    /// <summary>The lesson ends. Its board stays behind for as long as that takes to go.</summary>
    public virtual void CloseBaseBoard()
    {
        Game.CloseUserGuide();
        if (Board is not { } board) return;
        board.SetParent(Node.Parent, keepPlace: true);
        board.TouchThrough = true;
        BaseBoardAni!.Play(hidingAnimation);
        board.After(BaseBoardAni.GetDuration(hidingAnimation), board.Destroy);
    }

    /// <summary>Lifts something out of the dark and tells what it is for.</summary>
    protected void Explain(Node target, string text, bool? below = null)
    {
        Node.Add(HighlightCopy.Create(target));
        Board = new GuideBoard(text);
        Board.PointAt(target, below: below);
    }

    protected static void ShowHintBar(bool show) => EventDispatcher.TriggerEvent(GlobalEvents.HideSkills, show);
}
