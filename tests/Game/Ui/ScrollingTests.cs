namespace Quillet.Tests;

/// <summary>Pages and lists as the game's screens use them.</summary>
public class ScrollingTests : StageTest
{
    private readonly Canvas canvas;

    public ScrollingTests() => canvas = Stage.World.Add(new Canvas());

    [Fact]
    public void AShortDragTurnsThePageAndButtonsStopAtTheEnds()
    {
        var (back, on) = (canvas.Add(new Button()), canvas.Add(new Button()));
        var (turned, edges) = (new List<int>(), new List<bool>());
        var pages = canvas.Add(new PageScrollView
        {
            Size = (600, 400), Pages = [new(), new(), new(), new()], prevPageButton = back, nextPageButton = on,
            OnPageChanged = turned.Add, OnReachedEdge = edges.Add,
        });
        pages.AddPage(new Node());
        PlayFrame();
        Assert.Equal([0, 0.25f, 0.5f, 0.75f, 1], pages.posList);
        Assert.Equal((false, true), (back.Interactable, on.Interactable));

        pages.pageTo(4);
        // 12% of the view.
        Drag(GetScreenPosition(pages), GetScreenPosition(pages) - (84, 0), frames: 30, rest: 0.3f);
        PlayFor(1);
        Assert.Equal((4, true, false), (pages.CurPageIndex, back.Interactable, on.Interactable));
        Assert.Equal([true], edges);

        // Slowly over more than two pages.
        pages.pageTo(0);
        Drag(GetScreenPosition(pages) + (280, 0), GetScreenPosition(pages) - (1000, 0), frames: 60, rest: 0.3f);
        PlayFor(1);
        Assert.Equal(2, pages.CurPageIndex);
        pages.pageTo(4);
        turned.Clear();

        back.Press();
        pages.SetEnable(false);
        back.Press();
        PlayFor(1);
        Assert.Equal([3], turned);
        Assert.Equal(0.75f, pages.ScrollProgress, 0.01f);
    }

    [Fact]
    public void AListTellsItsOwnerWhatToFill()
    {
        List<string> data = [.. Enumerable.Range(0, 23).Select(static number => $"{number}")];
        var changed = new List<int>();
        var list = canvas.Add(new UIWarpContent
        {
            Size = (800, 1000), arrangement = ScrollDirection.Vertical, maxPerLine = 4, cellWidth = 120, cellWidthSpace = 10, goItemPrefab = static () => new Label(),
            onInitializeItem = (item, index) => ((Label)item).Text = data[index], onItemChange = (_, index) => changed.Add(index),
        });
        list.Init(data.Count);
        Assert.Equal(6 * 200, list.Content.Height);
        Assert.Equal("3", Shown(3));
        Assert.Equal((new Vec2(120, 200), 390), (list.FindRow(3)!.Size, list.FindRow(3)!.X - list.FindRow(0)!.X));

        data.Insert(3, "new");
        list.AddItem(3);
        Assert.Equal(("new", "3"), (Shown(3), Shown(4)));
        data.RemoveAt(0);
        list.DelItem(0);
        list.DelItem(99);
        Assert.Equal((23, "new"), (list.dataCount, Shown(2)));
        list.FindRow(2)!.Get<UIWarpContentItem>()!.ReInit();
        Assert.Equal([2], changed);
        list.Init(0);
        Assert.Equal(23, list.dataCount);

        string Shown(int index) => ((Label)list.FindRow(index)!).Text;
    }

    [Fact]
    public void ItemsFarOutsideTheScreenHoldNothing()
    {
        var items = Enumerable.Range(0, 10)
            .Select(static _ => new Node { Size = (100, 400), Children = [new()], Components = [new UIScrollMoveItem()] }).ToArray();
        var list = canvas.Add(new Scroller { Size = (400, 1000), Content = new Column { Size = (400, 4000), Children = items } });
        PlayFrame();
        Assert.True(items[0].Children[0].Active);
        Assert.False(items[9].Children[0].Active);
        list.ScrollProgress = 1;
        Assert.False(items[0].Children[0].Active);
        Assert.True(items[9].Children[0].Active);
    }
}
