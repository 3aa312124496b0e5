namespace Quillet.Game;

/// <summary>What lies over every scene of the word game: its dialogs, then notices and toasts.</summary>
public sealed class SceneOverlay : Canvas
{
    public SceneOverlay() : base("Overlay")
    {
        Order = 100;
        Dialogs = new DialogController();
        Add(new Node("Dialogs") { Anchor = Anchor.Fill, Components = [Dialogs] });
        Add(Notice.Create());
        Add(HolidayQuestNotice.Create());
        Add(Toast.Create());
    }

    public DialogController Dialogs { get; }
}
