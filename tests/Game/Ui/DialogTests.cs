/*
 * Checks how dialogs treat the back key, early or repeated clicks, typed text and failing
 * listeners. Each test opens one or two dialogs through DialogTest, plays simulated time up to the
 * moment of interest, and then reads isShowing or a counter. The order of the waiting steps
 * matters, since the same key or tap is ignored right after a dialog appears and accepted a little
 * later.
 */
namespace Quillet.Tests;

public class DialogTests : DialogTest
{
    [Fact]
    public void TheBackKeyClosesTheFrontDialogOnceItHasArrived()
    {
        var shop = Open(DialogType.Shop);
        PlayFor(1);
        var gift = Open(DialogType.Gift, DialogShow.OVER_CURRENT);
        // Comes too early: the gift is still arriving, and the press must not fall through to the
        // shop either.
        PressBackKey();
        Assert.True(gift.isShowing);
        PlayFor(0.6f);
        // The animation is over, so a refusal now can only come from canClose.
        gift.canClose = false;
        PressBackKey();
        Assert.True(gift.isShowing);
        gift.canClose = true;
        PressBackKey();
        Assert.False(gift.isShowing);
        PlayFor(1);
        PressBackKey();
        Assert.False(shop.isShowing);
        PlayFor(1);

        // Once all are gone, the key is free for others.
        var heard = 0;
        // Returns true after counting, because the incremented value is above zero.
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.lower, () => ++heard > 0);
        PressBackKey();
        Assert.Equal(1, heard);
    }

    /// <summary>The second click of a double click was meant for what was there before.</summary>
    [Fact]
    public void NewDialogIgnoresEarlyClicks()
    {
        var question = (Question)Open(DialogType.rate);
        PlayFor(0.2f);
        // After 0.2 seconds the tap is still taken for the rest of a double click; the same tap
        // counts after 0.2 more.
        Tap(question.Pay);
        Assert.Equal(0, question.Paid);
        PlayFor(0.2f);
        Tap(question.Pay);
        Assert.Equal(1, question.Paid);
        // So does what comes into view again.
        var shop = Open(DialogType.Shop);
        PlayFor(1);
        shop.Close();
        PlayFrame();
        // Only one frame has passed since the shop uncovered the question, so the waiting time has
        // begun again and Paid stays at 1.
        Tap(question.Pay);
        Assert.Equal(1, question.Paid);
    }

    [Fact]
    public void WhoIsAskedForATextCanWriteAtOnce()
    {
        var form = Dialogs.Open(new Form());
        Stage.Input.Type("An");
        PlayFrame();
        // Takes the focus away and gives it back. What is typed next replaces "An" instead of
        // being added to it, and none of it reaches the second field.
        Open(DialogType.Shop).Close();
        Stage.Input.Type("Ben");
        PlayFrame();
        Assert.Equal(("Ben", ""), (form.First.Text, form.Second.Text));
    }

    [Fact]
    public void APayingButtonPaysOnceEachTimeTheDialogIsShown()
    {
        var question = (Question)Open(DialogType.rate);
        PlayFor(1);
        // Three taps on the same showing lead to one payment; the other two are dropped.
        for (var i = 0; i < 3; i++) Tap(question.Pay);
        Assert.Equal(1, question.Paid);
        // Once the shop is gone, the question is shown anew, and its button works one more time.
        Open(DialogType.Shop).Close();
        PlayFor(1);
        Tap(question.Pay);
        Assert.Equal(2, question.Paid);
        question.Close();
        // Bypasses the tap, so the button itself has to refuse after its dialog has closed.
        question.Pay.Press();
        Assert.Equal(2, question.Paid);
    }

    [Fact]
    public void AnAnswerCountsOnceAndMayOpenAnotherDialog()
    {
        var question = (Question)Open(DialogType.rate);
        var answers = 0;
        // Opens the shop from inside the answer, while the question is still being closed. The
        // shop has to end up in front, without the question beneath it.
        question.onYesClick = () =>
        {
            answers++;
            Open(DialogType.Shop);
        };
        PlayFor(1);
        Tap(question.Node.FindDeep("Yes")!);
        // The direct call stands for a second answer that arrives late; the count stays at 1.
        question.OnYesClick();
        Assert.Equal(1, answers);
        PlayFor(1);
        // The question has been answered: it doesn't come back.
        Assert.True(Dialogs.IsDialogShowing(DialogType.Shop));
        Dialogs.CloseCurrentDialog();
        Assert.False(Dialogs.IsDialogShowing());
    }

    [Fact]
    public void WhereThereIsNoDialogWhoeverAsksGoesOnAtOnce()
    {
        var shop = Open(DialogType.Shop);
        var told = 0;
        // No dialog exists for this type, so the callback runs during the call itself, with no
        // frame played, and the shop is left as it was.
        Dialogs.ShowDialog(DialogType.LuckyDialog, DialogShow.STACK, new DialogData(() => told++, null));
        Assert.Equal((1, shop), (told, Dialogs.current));
        Assert.True(shop.isShowing);
    }

    [Fact]
    public void AListenerThatFailsKeepsNobodyElseFromGoingOn()
    {
        var shop = Open(DialogType.Shop);
        var heard = false;
        // Added first on purpose: exceptions normally end the call of a delegate, which would
        // leave out the listener after it.
        shop.onDialogClosed += _ => throw new InvalidOperationException("on purpose");
        shop.onDialogClosed += _ => heard = true;
        shop.Close();
        Assert.True(heard);
        Errors.Clear();
    }

    private sealed class Form : Dialog
    {
        /// <summary>
        /// Begins with a text, so that the test can tell replacing it from adding to it.
        /// </summary>
        public TextField First { get; } = new() { Text = "Your name" };
        public TextField Second { get; } = new();

        protected override Node CreateView() => new Card("A form") { Children = [First, Second] };
    }
}
