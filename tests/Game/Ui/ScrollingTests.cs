/*
 * Checks scrolling views on a shared canvas, which the constructor adds to the world before each
 * test. Pages are turned by drags, buttons and direct calls, and the test reads back the page, the
 * scroll progress and the callbacks. The item list is driven through its item count and callbacks,
 * while the texts stay in a list that the test owns. The last test scrolls a long column and looks
 * at which items have active content.
 */
namespace Quillet.Tests;

/// <summary>Pages that scroll one at a time, and lists that reuse or hide their items.</summary>
public class ScrollingTests : StageTest
{
    private readonly Canvas canvas;

    public ScrollingTests() => canvas = Stage.World.Add(new Canvas());

    [Fact]
    public void DragsAndButtonsTurnThePages()
    {
        var previousButton = canvas.Add(new Button());
        var nextButton = canvas.Add(new Button());
        var changedPages = new List<int>();
        var reachedEdges = new List<bool>();
        var pages = canvas.Add(new PageScrollView
        {
            Size = (600, 400), Pages = [new(), new(), new(), new()], PreviousButton = previousButton, NextButton = nextButton,
            OnPageChanged = changedPages.Add, OnReachedEdge = reachedEdges.Add,
        });
        pages.AddPage(new Node());
        PlayFrame();
        // Five pages, including the added one, have four steps between them, so page i lies at i /
        // 4.
        Assert.Equal([0, 0.25f, 0.5f, 0.75f, 1], pages.PagePositions);
        Assert.False(previousButton.Interactable);
        Assert.True(nextButton.Interactable);

        pages.pageTo(4);
        // Dragging on from the last page stays there, and reports that the edge was reached.
        Drag(GetScreenPosition(pages), GetScreenPosition(pages) - (84, 0), frames: 30, rest: 0.3f);
        PlayFor(1);
        Assert.Equal(4, pages.CurrentPage);
        Assert.True(previousButton.Interactable);
        Assert.False(nextButton.Interactable);
        Assert.Equal([true], reachedEdges);

        // Drags slowly by more than two pages.
        pages.pageTo(0);
        Drag(GetScreenPosition(pages) + (280, 0), GetScreenPosition(pages) - (1000, 0), frames: 60, rest: 0.3f);
        PlayFor(1);
        Assert.Equal(2, pages.CurrentPage);

        pages.pageTo(4);
        // Forgets the page changes made so far, so that only those caused by the buttons are
        // compared below.
        changedPages.Clear();

        previousButton.Press();
        // The first press turns from page 4 to 3. The second one comes while the view is disabled
        // and must do nothing, so the progress ends at 3 / 4 = 0.75.
        pages.SetEnable(false);
        previousButton.Press();
        PlayFor(1);
        Assert.Equal([3], changedPages);
        Assert.Equal(0.75f, pages.ScrollProgress, 0.01f);
    }

    [Fact]
    public void ListRequestsTheContentOfItsItems()
    {
        // The list view never sees this data, only its count. onInitializeItem reads it by index,
        // so the data must be changed before AddItem or DelItem is called, or items would be
        // filled with the wrong texts.
        List<string> data = [.. Enumerable.Range(0, 23).Select(static number => $"{number}")];
        var changedItems = new List<int>();
        var list = canvas.Add(new UIWarpContent
        {
            Size = (800, 1000), Direction = ScrollDirection.Vertical, ItemsPerLine = 4, cellWidth = 120, cellWidthSpace = 10,
            goItemPrefab = static () => new Label(),
            onInitializeItem = (item, index) => ((Label)item).Text = data[index], onItemChange = (_, index) => changedItems.Add(index),
        });
        list.Init(data.Count);
        // 23 items with 4 per line need 6 lines, the last one with 3 items. Each line is 200 high.
        Assert.Equal(6 * 200, list.Content.Height);
        Assert.Equal("3", GetText(3));
        Assert.Equal(new Vec2(120, 200), list.FindItem(3)!.Size);
        // Items 0 and 3 share the first line, three steps of 120 + 10 apart.
        Assert.Equal(390, list.FindItem(3)!.X - list.FindItem(0)!.X);

        data.Insert(3, "new");
        list.AddItem(3);
        Assert.Equal("new", GetText(3));
        Assert.Equal("3", GetText(4));

        data.RemoveAt(0);
        list.DelItem(0);
        // An index beyond the end is ignored: one item added and one removed bring the count back
        // to 23.
        list.DelItem(99);
        Assert.Equal(23, list.Count);
        Assert.Equal("new", GetText(2));

        // The new item was inserted at 3 and moved to 2 when the first one was deleted, so the
        // change must be reported with its present index.
        list.FindItem(2)!.Get<UIWarpContentItem>()!.NotifyDataChanged();
        Assert.Equal([2], changedItems);
        // A count of zero does not empty a list that is already filled.
        list.Init(0);
        Assert.Equal(23, list.Count);

        string GetText(int index) => ((Label)list.FindItem(index)!).Text;
    }

    [Fact]
    public void ItemsFarOutsideTheScreenAreDeactivated()
    {
        // Ten items of 400 fill the height of 4000, of which 1000 are visible. Only the child of
        // an item is checked, since the item itself has to keep its place in the column.
        var items = Enumerable.Range(0, 10)
            .Select(static _ => new Node { Size = (100, 400), Children = [new()], Components = [new UIScrollMoveItem()] }).ToArray();
        var list = canvas.Add(new Scroller { Size = (400, 1000), Content = new Column { Size = (400, 4000), Children = items } });
        PlayFrame();
        Assert.True(items[0].Children[0].Active);
        Assert.False(items[9].Children[0].Active);
        // No frame is played after this, so the items must react to the scrolling itself.
        list.ScrollProgress = 1;
        Assert.False(items[0].Children[0].Active);
        Assert.True(items[9].Children[0].Active);
    }
}
