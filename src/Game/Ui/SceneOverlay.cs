namespace Quillet.Game;

/// <summary>The layer in front of the scene and the settings. Every scene has one. It contains dialogs and, in front of them, notices and toasts.</summary>
public sealed class SceneOverlay : Canvas
{
    public SceneOverlay() : base("Overlay")
    {
        DrawOrder = 100;
        Dialogs = new DialogController();
        Add(new Node("Dialogs") { Anchor = Anchor.Fill, Components = [Dialogs] });
        Add(Notice.Create());
        Add(HolidayQuestNotice.Create());
        Add(Toast.Create());
    }

    public DialogController Dialogs { get; }
}
