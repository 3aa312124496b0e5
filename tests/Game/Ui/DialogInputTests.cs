/*
 * Sends keys, taps and typed text to dialogs opened with the helpers of DialogTest and checks when
 * such input counts. Simulated time decides much of it: a dialog ignores the back key and clicks
 * for a moment after it appears, so the tests act shortly before and shortly after that moment.
 * Counters such as Question.Paid tell an ignored input from one that was handled twice.
 */
namespace Quillet.Tests;

/// <summary>Input in dialogs: the back key, double clicks, text fields and answers.</summary>
public class DialogInputTests : DialogTest
{
    [Fact]
    public void BackKeyClosesTheFrontDialogAfterItsAnimation()
    {
        var shop = Open(DialogType.Shop);
        PlayFor(1);
        var gift = Open(DialogType.Gift, DialogShow.OVER_CURRENT);
        // The gift has only just been opened, so the key closes neither it nor the shop below.
        PressBackKey();
        Assert.True(gift.isShowing);

        PlayFor(0.6f);
        // By now the key would close the dialog, so only canClose can be what holds it back.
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

        // Without open dialogs the key goes to other listeners.
        var calls = 0;
        // The listener counts the call and returns true, since ++calls is at least 1.
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.Lower, () => ++calls > 0);
        PressBackKey();
        Assert.Equal(1, calls);
    }

    /// <summary>The second click of a double click was meant for what was there before the dialog.</summary>
    [Fact]
    public void NewDialogIgnoresEarlyClicks()
    {
        var question = (Question)Open(DialogType.RateDialog);
        PlayFor(0.2f);
        Tap(question.Pay);
        Assert.Equal(0, question.Paid);

        // At 0.2 seconds the tap was too early; after another 0.2 it counts.
        PlayFor(0.2f);
        Tap(question.Pay);
        Assert.Equal(1, question.Paid);
        // The same applies to a dialog that becomes visible again.
        var shop = Open(DialogType.Shop);
        PlayFor(1);
        shop.Close();
        PlayFrame();
        // The payment button is armed again when the question returns, so this tap is ignored only
        // because it comes one frame after that.
        Tap(question.Pay);
        Assert.Equal(1, question.Paid);
    }

    [Fact]
    public void FirstTextFieldHasTheFocus()
    {
        var form = Dialogs.Open(new Form());
        // Nothing is tapped first, so the text can only arrive if the dialog has set the focus
        // itself.
        Stage.Input.Type("An");
        PlayFrame();
        Open(DialogType.Shop).Close();
        Stage.Input.Type("Ben");
        PlayFrame();
        // The result is "Ben" and not "AnBen": when the focus returns, typing replaces what the
        // field contains, as "An" had replaced "Your name".
        Assert.Equal("Ben", form.First.Text);
        Assert.Equal("", form.Second.Text);
    }

    [Fact]
    public void PaymentButtonWorksOnceEachTimeTheDialogIsShown()
    {
        var question = (Question)Open(DialogType.RateDialog);
        PlayFor(1);
        for (var i = 0; i < 3; i++) Tap(question.Pay);
        Assert.Equal(1, question.Paid);
        // Covering the question with another dialog and uncovering it counts as showing it again,
        // which allows one more payment.
        Open(DialogType.Shop).Close();
        PlayFor(1);
        Tap(question.Pay);
        Assert.Equal(2, question.Paid);
        question.Close();
        // Presses the button directly, without a tap, to show that a closed dialog takes no
        // payment even then.
        question.Pay.Press();
        Assert.Equal(2, question.Paid);
    }

    [Fact]
    public void AnswerCountsOnceAndCanOpenAnotherDialog()
    {
        var question = (Question)Open(DialogType.RateDialog);
        var answers = 0;
        question.YesClicked = () =>
        {
            answers++;
            Open(DialogType.Shop);
        };
        PlayFor(1);
        Tap(question.Node.FindDeep("Yes")!);
        // Calls the handler a second time, past the button, after the first answer has already
        // closed the question.
        question.OnYesClick();
        Assert.Equal(1, answers);

        PlayFor(1);
        // The answered dialog isn't shown again.
        Assert.True(Dialogs.IsDialogShowing(DialogType.Shop));
        Dialogs.CloseCurrentDialog();
        Assert.False(Dialogs.IsDialogShowing());
    }

    [Fact]
    public void MissingDialogCallsBackAtOnce()
    {
        var shop = Open(DialogType.Shop);
        var callbacks = 0;
        // The table in DialogTest has no entry for LuckyDialog, so nothing can be opened. OnClosed
        // runs before ShowDialog returns, so a caller waiting for it isn't left hanging, and the
        // shop stays in front.
        Dialogs.ShowDialog(DialogType.LuckyDialog, DialogShow.STACK, new DialogData { OnClosed = () => callbacks++ });
        Assert.Equal(1, callbacks);
        Assert.Equal(shop, Dialogs.Current);
        Assert.True(shop.isShowing);
    }

    [Fact]
    public void ExceptionInAListenerDoesNotStopTheOthers()
    {
        var shop = Open(DialogType.Shop);
        var isCalled = false;
        // Has to be added before the other listener: a plain call of the delegate would end at
        // this exception and never reach the second one.
        shop.onDialogClosed += _ => throw new InvalidOperationException("on purpose");
        shop.onDialogClosed += _ => isCalled = true;
        shop.Close();
        Assert.True(isCalled);
        Errors.Clear();
    }

    private sealed class Form : Dialog
    {
        public TextField First { get; } = new() { Text = "Your name" };
        public TextField Second { get; } = new();

        protected override Node CreateView() => new Card("A form") { Children = [First, Second] };
    }
}
