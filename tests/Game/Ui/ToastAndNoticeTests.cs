/*
 * Checks the order, duration and look of toasts and notices by playing time in steps and reading
 * the nodes on the screen. The constructor adds a SceneOverlay, which brings the toast, the notice
 * and the dialogs that the tests use. Requests made at once wait in line, and the tests step from
 * one message to the next with waits that fit the duration of each.
 */
namespace Quillet.Tests;

/// <summary>Toasts, which are short messages on the screen, and notices at its top.</summary>
public class ToastAndNoticeTests : StageTest
{
    private readonly Toast toast;
    private readonly Node plate;

    public ToastAndNoticeTests()
    {
        Stage.World.Add(new SceneOverlay());
        // Both lookups need the overlay that was just added.
        toast = Toast.Instance!;
        plate = Stage.World.FindDeep("Toast")!;
    }

    /// <param name="requested">Messages that are requested at the same time.</param>
    /// <param name="shown">Messages that are shown, for two seconds each.</param>
    [Theory]
    [InlineData("a b c", "a b c")]
    [InlineData("a a b", "a b")]
    [InlineData("a b b a", "a b")]
    [InlineData("a b c c", "a b c c")]
    public void ToastsAreShownOneAfterTheOther(string requested, string shown)
    {
        // Nothing is played between the requests, so they all wait together. The second a of "a a
        // b" is dropped, but both c of "a b c c" are shown.
        foreach (var text in requested.Split(' ')) toast.ShowMessage(text, seconds: 1);
        foreach (var text in shown.Split(' '))
        {
            PlayFor(0.5f);
            Assert.Equal(text, toast.currentAToast?.Text);
            Assert.Equal(1, plate.Alpha);
            // 0.5 + 1.52 is slightly more than the two seconds of a toast, so the next check falls
            // well inside the following one. The surplus adds up to only 0.08 seconds over four
            // toasts.
            PlayFor(1.52f);
        }
        Assert.Null(toast.currentAToast);
        Assert.Equal(0, plate.Alpha);
    }

    [Fact]
    public void UrgentToastReplacesThePresentOne()
    {
        toast.ShowMessage("a", seconds: 1);
        toast.ShowMessage("b", seconds: 1);
        PlayFor(0.8f);
        // Cuts off "a", which does not come back afterwards, while "b" keeps its place in the
        // queue.
        toast.ShowImmediately(new("now", 1, ToastPositionEnum.Middle, 35));
        PlayFor(0.9f);
        Assert.Equal("now", plate.FindDeep<Label>()!.Text);
        Assert.Equal(1, plate.Alpha);
        PlayFor(1.2f);
        Assert.Equal("b", toast.currentAToast?.Text);
    }

    [Theory]
    [InlineData(ToastPositionEnum.High, 384)]
    [InlineData(ToastPositionEnum.Middle, 0)]
    [InlineData(ToastPositionEnum.Low, -384)]
    [InlineData(ToastPositionEnum.VeryLow, -576)]
    public void ToastHasTheRequestedPositionAndFitsItsText(ToastPositionEnum position, float y)
    {
        toast.ShowMessage("Short", position: position);
        Assert.Equal(y, plate.Y, 0.1f);
        var size = plate.Size;
        // Lets the short toast end, since the long one would otherwise wait behind it and the
        // plate would keep its old size.
        PlayFor(3);
        toast.ShowMessage("A message that is much too long to stand on a single line of any screen that we know", position: position);
        // The plate grows with its text up to 720, and from there the text needs more lines, which
        // makes the plate higher.
        Assert.InRange(plate.Width, size.X + 50, 720);
        Assert.True(plate.Height > size.Y);
    }

    [Fact]
    public void DeactivatedToastIsFollowedByTheNext()
    {
        toast.ShowMessage("a");
        toast.ShowMessage("b");
        PlayFor(0.5f);
        // Deactivating ends "a" early. "b" has to be current as soon as the node is active again,
        // without another frame.
        toast.Node.Active = false;
        PlayFor(1);
        toast.Node.Active = true;
        Assert.Equal("b", toast.currentAToast?.Text);
    }

    [Fact]
    public void MessagesAreShownInTheFrontScene()
    {
        var above = Stage.World.Add(new SceneOverlay());
        Assert.True(Toast.Instance!.Node.Parent == above);
        Assert.True(DialogController.Instance == above.Dialogs);
        // The newest overlay provides the instances. When it goes, the older toast must take over
        // again, or later messages would have nowhere to appear.
        above.DestroyNow();
        Assert.Same(toast, Toast.Instance);
    }

    [Fact]
    public void NoticesAreShownOneAfterTheOther()
    {
        var content = Stage.World.FindDeep("Notice")!;
        foreach (var text in new[] { "a", "b", "b" }) Notice.Instance!.ShowMessage(text, "LEVEL", "", isStillRelevant: () => text != "");
        // The second "b" is a repetition and gets no turn of its own. Each notice takes about
        // three seconds, and the checks move on by 1 + 2.05.
        foreach (var text in new[] { "a", "b" })
        {
            PlayFor(1);
            Assert.Equal(-14, content.Y);
            Assert.Equal(text, content.FindDeep<Label>()!.Text);
            PlayFor(2.05f);
        }
        PlayFor(1);
        // At -14 the notice is fully shown. Above its own height it has left through the top of
        // the screen.
        Assert.True(content.Y > content.Height);
    }

    [Theory, InlineData(1.2f, true), InlineData(1.8f, false)]
    public void CoveredNoticeIsShownAgainUnlessItWasVisibleLongEnough(float visibleSeconds, bool isShownAgain)
    {
        var content = Stage.World.FindDeep("Notice")!;
        Notice.Instance!.ShowMessage("a", "LEVEL", "");
        PlayFor(visibleSeconds);
        // The dialog covers the notice and drives it away. After 1.2 seconds of display it must
        // return once the dialog is closed, but after 1.8 seconds it counts as read.
        DialogController.Instance!.Open(new ButterflyUnlockDialog());
        PlayFor(1);
        Assert.True(content.Y > content.Height);
        DialogController.Instance.Current!.Close();
        PlayFor(1.5f);
        Assert.Equal(isShownAgain, content.Y == -14);
    }
}
