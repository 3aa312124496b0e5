/*
 * Opens up to three dialogs at a time and checks which one is current, which remain visible and
 * whether the board behind them accepts input. DialogController keeps the open dialogs as a stack
 * whose last entry is Current, and the DialogShow option decides what a new dialog does to the one
 * in front. The board is blocked as long as a dialog is open and is free again as soon as the last
 * one closes. Tests that look at nodes play some time first, because a closed dialog remains
 * active until its animation has ended.
 */
namespace Quillet.Tests;

/// <summary>Several dialogs at once: their order, and what closing one of them does to the others.</summary>
public class DialogStackTests : DialogTest
{
    public static TheoryData<string, DialogShow> Orders
    {
        // Six orders of closing times three options make 18 cases. Each digit is an index into the
        // list of open dialogs: "201" closes the gift, then the wait dialog, then the shop.
        get
        {
            var data = new TheoryData<string, DialogShow>();
            foreach (var order in new[] { "012", "021", "102", "120", "201", "210" })
                foreach (var option in new[] { DialogShow.STACK, DialogShow.OVER_CURRENT, DialogShow.SHOW_PREVIOUS })
                    data.Add(order, option);
            return data;
        }
    }

    [Theory]
    [MemberData(nameof(Orders))]
    public void ThreeDialogsCanBeClosedInAnyOrder(string order, DialogShow option)
    {
        var allClosedEvents = 0;
        Dialogs.AllDialogsClosed += () => allClosedEvents++;
        var wait = (WaitDialog)Dialogs.GetDialog(DialogType.WaitDialog)!;
        wait.StartWait("Wait");
        // The list has the order of the stack, with the wait dialog at the bottom and the gift in
        // front, so its last element can be compared with Current.
        var open = new List<Dialog> { wait, Open(DialogType.Shop, option), Open(DialogType.Gift, option) };
        var closed = new List<Dialog>();
        foreach (var dialog in open) dialog.onDialogClosed += closed.Add;
        PlayFor(1);
        // ToArray looks up the dialogs before the loop shortens the list. Without it, "012" would
        // remove the wait dialog and then find the gift at index 1 instead of the shop, and
        // nothing at index 2.
        foreach (var dialog in order.Select(index => open[index - '0']).ToArray())
        {
            Assert.False(Board.Interactable);
            if (dialog == wait) wait.EndWait();
            else dialog.Close();
            open.Remove(dialog);
            // When the list is empty, both sides are null, and the next check passes through its
            // fallback.
            Assert.Same(open.LastOrDefault(), Dialogs.Current);
            Assert.True(Dialogs.Current?.isShowing ?? true);
            PlayFor(0.3f);
            Assert.False(dialog.ActiveInHierarchy);
        }
        Assert.True(Board.Interactable);
        Assert.Equal(1, allClosedEvents);
        // Together, three distinct entries and three in total mean that each dialog has reported
        // its closing exactly once.
        Assert.Equal(3, closed.Distinct().Count());
        Assert.Equal(3, closed.Count);
    }

    /// <param name="isOpened">Whether the new dialog is opened.</param>
    /// <param name="isVisibleBelow">Whether the first dialog remains visible below the new one.</param>
    /// <param name="isOpenAfterwards">Whether the first dialog is open when the new one has been closed.</param>
    [Theory]
    [InlineData(DialogShow.DONT_SHOW_IF_OTHERS_SHOWING, false, true, true)]
    [InlineData(DialogShow.REPLACE_CURRENT, true, false, false)]
    [InlineData(DialogShow.STACK, true, false, true)]
    [InlineData(DialogShow.SHOW_PREVIOUS, true, true, true)]
    [InlineData(DialogShow.OVER_CURRENT, true, true, true)]
    public void OptionsDecideWhatHappensToTheOpenDialog(DialogShow option, bool isOpened, bool isVisibleBelow, bool isOpenAfterwards)
    {
        var first = Open(DialogType.Shop, option);
        Assert.True(first.isShowing);
        // Open returns the current dialog, so if the gift was refused it returns the first one
        // again.
        Assert.Equal(isOpened, Open(DialogType.Gift, option) != first);
        Assert.Equal(isVisibleBelow, first.isShowing);

        // Each type of dialog is open only once, wherever it is in the stack.
        Open(isOpened ? DialogType.Gift : DialogType.Shop, option);
        PlayFor(1);
        // Opening the same type twice has added no second entry, so a single call removes the
        // gift. If it was refused, the shop must stay open for the call further down.
        if (isOpened) Dialogs.CloseCurrentDialog();
        Assert.Equal(isOpenAfterwards, Dialogs.IsDialogShowing(DialogType.Shop));

        PlayFor(1);
        // After REPLACE_CURRENT no dialog is left at this point, so the call also has to work on
        // an empty stack.
        Dialogs.CloseCurrentDialog();
        PlayFor(1);
        Assert.True(Board.Interactable);
        Assert.Empty(Dialogs.Node.Children);
    }

    [Fact]
    public void ReplacingADialogShowsTheOneBelowIt()
    {
        var lowest = Open(DialogType.Shop);
        Open(DialogType.Gift);
        var last = Open(DialogType.Inbox, DialogShow.REPLACE_CURRENT);
        Assert.Same(last, Dialogs.Current);
        // STACK had hidden the lowest dialog. Replacing the gift makes it visible again, below the
        // new one, even before that is closed.
        Assert.True(lowest.isShowing);
        PlayFor(1);
        last.Close();
        Assert.Same(lowest, Dialogs.Current);
    }

    [Fact]
    public void DialogOfTheSceneIsReused()
    {
        // The table also has a factory for Inbox, but the instance from the scene has to be
        // preferred to a new one.
        var sceneDialog = new PlainDialog { isStatic = true, dialogType = DialogType.Inbox };
        Dialogs.Node.Add(new Node { Anchor = Anchor.Fill, Active = false, Components = [sceneDialog] });
        Dialogs.StaticDialogs = [sceneDialog];
        var shop = Open(DialogType.Shop);
        // The shop is open, so the option refuses the scene's dialog and the shop remains current.
        Assert.Same(shop, Open(DialogType.Inbox, DialogShow.DONT_SHOW_IF_OTHERS_SHOWING));

        PlayFrame();
        shop.Close();
        PlayFor(1);
        Assert.Same(sceneDialog, Open(DialogType.Inbox));

        PlayFor(1);
        sceneDialog.Close();
        // Opened again while it is still closing, the dialog stays.
        Assert.Same(sceneDialog, Open(DialogType.Inbox));

        PlayFor(1);
        Assert.True(sceneDialog is { ActiveInHierarchy: true, isShowing: true });
        sceneDialog.Close();
        PlayFor(1);
        // Closing a static dialog only deactivates its node, so that it can be opened again; other
        // dialogs are removed from the controller's node.
        Assert.False(sceneDialog.ActiveInHierarchy || sceneDialog.IsDestroyed);
    }

    [Fact]
    public void DestroyedDialogLeavesTheStack()
    {
        var below = Open(DialogType.Shop);
        // Destroys the node without calling Close. The controller has to notice this within a
        // frame and show the dialog below again.
        Open(DialogType.Gift).Node.DestroyNow();
        PlayFrame();
        Assert.Same(below, Dialogs.Current);
        Assert.True(below.isShowing);
        below.Node.DestroyNow();
        PlayFrame();
        Assert.True(Board.Interactable);
    }

    [Fact]
    public void SceneChangeClosesAllDialogs()
    {
        var below = Open(DialogType.Shop);
        var front = Open(DialogType.Gift);
        var closed = new List<Dialog>();
        foreach (var dialog in new[] { below, front }) dialog.onDialogClosed += closed.Add;
        // Tries to open a dialog in the middle of closing. It must not survive, or a dialog would
        // be carried over into the next scene.
        front.onDialogClosed += _ => Open(DialogType.Inbox);
        Stage.Persistent.Add(new Node()).Add<SceneLoadManager>().CloseAllDialogs();
        PlayFor(1);
        Assert.False(below.isShowing || Dialogs.IsDialogShowing());
        // Closing goes from the front to the back, and each dialog reports it once.
        Assert.Equal([front, below], closed);
        Assert.True(Board.Interactable);
    }

    private sealed class DialogWithCoroutine : Dialog
    {
        public int Steps { get; private set; }

        protected override Node CreateView()
        {
            StartCoroutine(Count());
            return new Card();
        }

        private IEnumerator<Wait> Count()
        {
            // Steps grows only when the coroutine is resumed after a wait. Had it been dropped
            // once CreateView was done, the count would stay at 0.
            for (; Steps < 3; Steps++) yield return Wait.Frame;
        }
    }

    [Fact]
    public void CoroutineStartedInCreateViewContinues()
    {
        // Replaces the whole table of the base class, so only Gift has a factory here.
        Dialogs.baseDialogs = new Dictionary<DialogType, Func<Dialog>> { [DialogType.Gift] = static () => new DialogWithCoroutine() };
        var dialog = (DialogWithCoroutine)Open(DialogType.Gift);
        PlayFor(0.2f);
        Assert.Equal(3, dialog.Steps);
    }

    [Fact]
    public void WaitDialogCanBeStartedAgain()
    {
        var wait = (WaitDialog)Dialogs.GetDialog(DialogType.WaitDialog)!;
        for (var i = 0; i < 2; i++)
        {
            wait.StartWait("One");
            // The second start changes the text of the dialog that is already open. Starts aren't
            // counted: a single EndWait closes it.
            wait.StartWait("Two");
            PlayFor(1);
            Assert.Equal("Two", wait.LoadText!.Text);
            PressBackKey();
            // Neither the back key nor the controller can close this dialog; only EndWait does.
            Dialogs.CloseCurrentDialog();
            Assert.True(wait.isShowing);
            wait.EndWait();
            // The second round starts while the dialog is still closing.
            Assert.True(Board.Interactable);
        }
    }
}
