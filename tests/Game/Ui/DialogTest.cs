/*
 * Sets up a stage with a board, an overlay and a small table of dialogs, so that derived tests can
 * open dialogs without loading the game. Its constructor connects the board to the controller, and
 * Open and PressBackKey are the usual ways to act on it.
 */
namespace Quillet.Tests;

/// <summary>Base of tests that need only dialogs and the back key, without the rest of the game.</summary>
public abstract class DialogTest : StageTest
{
    protected DialogTest()
    {
        // Registered first, because the tests reach the back key's listeners through this manager.
        AppFacade.Instance.AddManager<KeyEventManager>(ManagerName.KeyEventManager);
        Board = Stage.World.Add(new Node("Board"));
        var overlay = Stage.World.Add(new SceneOverlay());
        Dialogs = overlay.Dialogs;
        Dialogs.NodeBehindDialogs = Board;
        // Only these types can be built; asking for another, such as LuckyDialog, opens nothing.
        Dialogs.baseDialogs = new Dictionary<DialogType, Func<Dialog>>
        {
            [DialogType.WaitDialog] = static () => new WaitDialog(),
            [DialogType.Shop] = static () => new PlainDialog(),
            [DialogType.Gift] = static () => new PlainDialog(),
            [DialogType.Inbox] = static () => new PlainDialog(),
            [DialogType.RateDialog] = static () => new Question(),
        };
    }

    /// <summary>Part of the scene that accepts no input while dialogs are open.</summary>
    protected Node Board { get; }

    protected DialogController Dialogs { get; }

    /// <summary>
    /// Returns whatever is in front afterwards, which is the previous dialog if the option refused
    /// the new one.
    /// </summary>
    protected Dialog Open(DialogType type, DialogShow option = DialogShow.STACK)
    {
        Dialogs.ShowDialog(type, option);
        return Dialogs.Current!;
    }

    protected static void PressBackKey()
    {
        // The key stays down for one frame and is up for another, so two presses in a row are seen
        // as separate.
        Stage.Input.KeyDown(Key.Escape);
        PlayFrame();
        Stage.Input.KeyUp(Key.Escape);
        PlayFrame();
    }

    protected sealed class PlainDialog : Dialog
    {
        protected override Node CreateView() => new Card("Title") { Close = ClickClose, Children = [new Paragraph("Text")] };
    }

    protected sealed class Question : YesNoDialog
    {
        public Button Pay { get; } = new(Theme.Green, "Pay");
        public int Paid { get; private set; }

        protected override Node CreateView()
        {
            // Once lets a single click through each time the dialog is shown, so Paid counts
            // accepted payments and not clicks.
            Pay.Click = Once(() => Paid++);
            return new Card { Children = [Pay, new Button(Theme.Green, "Yes") { Name = "Yes", Click = OnYesClick }] };
        }
    }
}
