/*
 * Checks text components and a component that removes its node. The tests build a label or node,
 * let it lay out or age where that is needed, and compare its text, size, clicks or existence.
 * Links are tested by tapping over the whole text area, without knowing where the words ended up.
 */
namespace Quillet.Tests;

/// <summary>Texts with times, links and balanced lines, and nodes that are removed by themselves.</summary>
public class TextComponentTests : StageTest
{
    /// <summary>
    /// Whole hours are dropped: 3700 seconds are one hour and 100 seconds, shown as 01:40.
    /// </summary>
    [Theory]
    [InlineData(59, "in 00:59")]
    [InlineData(3600, "in 00:00")]
    [InlineData(3700, "in 01:40")]
    public void TimesAreShownAsMinutesAndSeconds(int seconds, string text)
    {
        var label = new Label();
        label.SetTimeText("in ", seconds);
        Assert.Equal(text, label.Text);
    }

    [Theory]
    [InlineData("See the <a href=shop>shop</a> or <a href=terms>all of the terms</a>.", 700)]
    [InlineData(
        "See <quad name=ui/icon-coin size=40 width=1 /> the <color=#ff0000>big</color> <a href=shop>shop</a>\nor <a href=terms>all of the terms</a>.", 240)]
    public void LinksCanBeClickedWhereTheyAreShown(string richText, float width)
    {
        var clicked = new List<string>();
        var text = new LinkImageText { RichText = richText, Wrap = true, Size = (width, 300), onHrefClick = clicked.Add };
        Stage.World.Add(new Canvas { Children = [text] });
        PlayFrame();
        // Taps the whole text in small steps.
        for (var y = 140; y > -150; y -= 10)
            for (var x = -width / 2 + 2; x < width / 2; x += 12) Tap(Stage.UiCamera.ToScreen(text.ToWorld((x, y))));
        // The taps run from top to bottom and from left to right, so the link that comes first in
        // the text is also hit first.
        Assert.Equal(["shop", "terms"], clicked.Distinct());
        // The longer link takes up more space.
        Assert.True(clicked.Count(name => name == "terms") > 2 * clicked.Count(name => name == "shop"));
        // The narrow text gets 29 rows of 20 taps, 580 in all, and the wide one more. Fewer than
        // 400 hits show that taps beside the links do not count.
        Assert.True(clicked.Count < 400);
    }

    [Fact]
    public void TemporaryNodesAreDestroyedWhenDeactivated()
    {
        var active = new Node { Components = [new DlayDestroy()] };
        var deactivated = new Node { Components = [new DlayDestroy()] };
        var parent = Stage.World.Add(new Node { Children = [active, deactivated, new Node { Components = [new DlayDestroy()] }] });
        // Stops shortly before the nodes would go by themselves, as the active one must still
        // exist a frame later. The deactivated one must not wait that long.
        PlayFor(4.9f);
        deactivated.Active = false;
        PlayFrame();
        Assert.False(active.IsDestroyed);
        Assert.True(deactivated.IsDestroyed);
        parent.DestroyNow();
        Assert.True(active.IsDestroyed);
    }

    [Fact]
    public void BalancedLinesNeedNoMoreHeight()
    {
        var label = new Label { Text = "No video is ready. Please try again later.", Wrap = true, Width = 560 };
        // Measured before the label is narrowed, because the extent changes with the width.
        var before = label.TextExtent;
        label.ShrinkWidthToText(560);
        Assert.Equal(before.Y, label.TextExtent.Y);
        // The label must lose at least 80 of its text width, but no more than half, while the
        // equal height shows that no line was added.
        Assert.InRange(label.Width, before.X / 2, before.X - 80);
    }
}
