/*
 * Plays the engine's widgets on a simulated stage: a test adds a widget to the canvas, feeds in
 * presses, wheel steps or keys, lets frames pass, and compares offsets, pages, texts or sizes.
 * Stage is static and reached by the inherited helpers too, while the canvas belongs to one test.
 * Keys and wheel steps given to Stage.Input take effect in the next frame, so the frame must be
 * played before the result is read. In the layouts, positions count from the centre of the parent
 * and Y grows upwards. Several expected offsets leave out the first 12 units of a drag, which only
 * decide that it is one.
 */
namespace Quillet.Tests;

public class WidgetTests : StageTest
{
    private readonly Canvas canvas;

    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so no test finds widgets on
    /// the canvas that another one added.
    /// </summary>
    public WidgetTests() => canvas = Stage.World.Add(new Canvas());

    // ---- scrolling ----

    [Fact]
    public void AListOnlyCreatesVisibleRows()
    {
        // Counts calls of CreateItem. Bind runs again when a row is reused for another index, so
        // the names change while this count stays small.
        var made = 0;
        var list = canvas.Add(new ScrollList
        {
            Size = (400, 500), ItemLength = 90, Spacing = 10, Count = 1000,
            CreateItem = () => new Node($"{++made}"), Bind = (index, row) => row.Name = $"row {index}",
        });
        Assert.Equal("row 0", list.FindItem(0)!.Name);
        // Rows repeat every 90 + 10 = 100 units, so row 7 begins at 700, well below the 500 that
        // are visible, and has no node.
        Assert.Null(list.FindItem(7));
        list.ScrollToItem(500);
        Assert.Equal("row 500", list.FindItem(500)!.Name);
        // Scrolling to an item centres it: its position ends up level with that of the list.
        Assert.Equal(list.WorldPosition.Y, list.FindItem(500)!.WorldPosition.Y, 0.01f);
        list.ScrollProgress = 1;
        Assert.Equal("row 999", list.FindItem(999)!.Name);
        // About five rows of 100 fit into 500, and a few more are needed while rows are partly
        // visible. Two jumps through 1000 rows must not create others.
        Assert.InRange(made, 5, 8);

        // When the list gets much shorter, it jumps to its new end.
        list.Count = 6;
        // Six rows are 6 * 100 - 10 = 590 long, as there is no spacing after the last one. That
        // leaves 590 - 500 = 90 to scroll.
        Assert.Equal(90, list.Offset.Y, 0.01f);
        Assert.Equal("row 5", list.FindItem(5)!.Name);
    }

    [Fact]
    public void AScrollListCanHaveSeveralColumns()
    {
        var grid = canvas.Add(new ScrollList { Size = (430, 200), ItemLength = 100, ItemsPerLine = 4, Spacing = 10, Count = 23 });
        // Four columns share the width that three gaps leave: (430 - 3 * 10) / 4 = 100.
        Assert.Equal(100, grid.FindItem(5)!.Width);
        // With four items per line, item 5 is the second one of the second line, so it is right
        // below item 1.
        Assert.Equal(grid.FindItem(1)!.X, grid.FindItem(5)!.X);
        Assert.Equal(grid.FindItem(1)!.Y - 110, grid.FindItem(5)!.Y);
        // 23 items need six lines, the last one with three items. The lines take 6 * 110 - 10 =
        // 650, of which 200 are visible.
        Assert.Equal(6 * 110 - 10 - 200, grid.MaxOffset.Y);
    }

    [Fact]
    public void ADragOnAButtonScrollsTheListWithoutAClick()
    {
        var clicks = 0;
        var list = canvas.Add(new ScrollList
        {
            Size = (400, 500), ItemLength = 100, Count = 100, CreateItem = () => new Button { Click = () => clicks++ },
        });
        var start = GetScreenPosition(list);
        Press(start);
        for (var i = 1; i <= 40; i++) Move(start + (0, i * 5));
        // The finger moves 40 * 5 = 200 units, and the list follows after the first 12. Moving up
        // increases the offset.
        Assert.Equal(200 - 12, list.Offset.Y, 1f);
        Release();
        Assert.Equal(0, clicks);

        // The list rolls on after release, and the next tap only stops it.
        var releaseOffset = list.Offset.Y;
        PlayFor(0.1f);
        Assert.True(list.Offset.Y > releaseOffset + 10);
        Tap(start);
        Assert.Equal(0, clicks);
        // The tap must have ended the roll completely: the offset may not change in the half
        // second after it. Only then does the next tap count as a click.
        var stopped = list.Offset.Y;
        PlayFor(0.5f);
        Assert.Equal(stopped, list.Offset.Y, 0.01f);
        Tap(start);
        Assert.Equal(1, clicks);

        // After a turn of the wheel, rows can be clicked before the list stands still.
        Stage.Input.Wheel(-1);
        PlayFor(0.2f);
        Tap(start);
        Assert.Equal(2, clicks);
    }

    /// <summary>A swipe is reported in each frame, so at a higher frame rate it arrives in smaller parts.</summary>
    [Theory, InlineData(60), InlineData(240)]
    public void AListFollowsASwipeOnATouchpad(int frameRate)
    {
        var list = canvas.Add(new ScrollList { Size = (400, 500), ItemLength = 100, Count = 50 });
        Move(GetScreenPosition(list));
        for (var i = 0; i < frameRate; i++)
        {
            // The parts add up to 6 steps in one second at both frame rates, so both cases must
            // end at the same offset.
            Stage.Input.Wheel(-6f / frameRate);
            PlayFrame(1f / frameRate);
        }
        // The list glides after the input, so it may still lag behind here. It comes to rest at 6
        // * 120 = 720, far from its end at 5000 - 500 = 4500.
        Assert.InRange(list.Offset.Y, 550, 720);
        PlayFor(1);
        Assert.Equal(720, list.Offset.Y, 0.5f);
    }

    [Fact]
    public void AListCanBePulledBeyondItsEndsAndReturns()
    {
        var list = canvas.Add(new ScrollList { Size = (400, 500), ItemLength = 100, Count = 20 });
        Press(GetScreenPosition(list));
        Move(GetScreenPosition(list) - (0, 212));
        // The finger pulls 200 units beyond the 12, but the list gives way by only a part of that.
        Assert.InRange(list.Offset.Y, -150, -50);
        Release();
        PlayFor(1);
        // The comparison has no tolerance: the spring must end exactly at the limit and not just
        // near it.
        Assert.Equal(0, list.Offset.Y);
    }

    /// <summary>Beyond its end, a list resists more the further it is pulled. A new drag must go on from there, and not begin without resistance.</summary>
    [Theory, InlineData(0, -1), InlineData(1, 1)]
    public void AListThatIsCaughtBeyondItsEndGoesOnLikeInOneDrag(float end, int outwards)
    {
        var list = canvas.Add(new ScrollList { Size = (400, 500), ItemLength = 100, Count = 20 });
        list.ScrollProgress = end;
        var start = GetScreenPosition(list);
        // Without the first 12 units, these are pulls of 200 and 400 units beyond the end.
        var (near, far) = (start + (0, 212 * outwards), start + (0, 412 * outwards));
        Press(start);
        Move(far);
        var farOffset = list.Offset.Y;
        Move(near);
        // The finger rests before the release, so that the list isn't thrown and starts back from
        // where it was held.
        PlayFor(0.5f);
        Release();

        // The list has only sprung back for one frame.
        var caughtOffset = list.Offset.Y;
        Press(near);
        // A list that is caught beyond its end is dragged from the press on. If it waited for 12
        // units again, the offsets below would differ from those of one long drag.
        Assert.True(list.IsDragged);
        Move(near + (0, outwards));
        Assert.Equal(caughtOffset, list.Offset.Y, 1f);
        Move(far);
        // The finger is back at the far point, so the list must be too. If resistance began anew
        // at the catch, these last 200 units would pull it further out than before.
        Assert.Equal(farOffset, list.Offset.Y, 3f);
    }

    [Fact]
    public void TheInnermostScrollerThatCanMoveInThatDirectionIsDragged()
    {
        var strip = new ScrollList { Direction = ScrollDirection.Horizontal, Size = (400, 100), ItemLength = 100, Count = 50 };
        var outer = canvas.Add(new Scroller { Size = (400, 500), Content = new Column { Size = (400, 2000), Align = Anchor.Top, Children = [strip] } });
        var start = GetScreenPosition(strip);
        // The larger part of the movement decides the direction. Here 112 sideways against 5
        // upwards moves the strip by about 100, and the outer scroller must not move at all.
        Drag(start, start + (-112, 5));
        Assert.True(strip.Offset.X > 90 && outer.Offset.Y == 0);
        strip.Offset = (0, 0);
        Drag(start, start + (5, 112));
        Assert.True(strip.Offset.X == 0 && outer.Offset.Y > 90);

        // The wheel scrolls vertically, and a sideways swipe on a touchpad horizontally. Neither is perfectly straight.
        outer.Offset = (0, 0);
        // The last drag ended 112 units above the centre of the strip, which is only 100 high. The
        // pointer must be over the strip again, or the wheel wouldn't have to choose between two
        // scrollers.
        Move(GetScreenPosition(strip));
        // The first argument is the vertical part, the second the horizontal one. The smaller part
        // is dropped, as the other scroller must stay at exactly 0.
        Stage.Input.Wheel(-1, -0.2f);
        PlayFor(1);
        Assert.True(strip.Offset.X == 0 && outer.Offset.Y > 90);
        outer.Offset = (0, 0);
        Stage.Input.Wheel(-0.2f, -1);
        PlayFor(1);
        Assert.True(strip.Offset.X > 90 && outer.Offset.Y == 0);
    }

    [Fact]
    public void PagesTurnByAFlickOrALongDragAndReportTheEdges()
    {
        var (turned, edges, clicks) = (new List<int>(), new List<bool>(), 0);
        var pager = canvas.Add(new Pager
        {
            Size = (600, 400), Pages = [new(), new Button { Click = () => clicks++ }, new()], PageChanged = turned.Add, EdgeReached = edges.Add,
        });
        // 80 units in four frames are a flick. The distance alone wouldn't turn the page, as the
        // slow drag of 200 below shows.
        Drag(GetScreenPosition(pager), GetScreenPosition(pager) - (80, 0), frames: 4);
        // The next page can be clicked before it stands still.
        PlayFor(0.2f);
        Assert.True(pager.Velocity.Length > 100);
        Tap(pager);
        Assert.Equal(1, clicks);
        PlayFor(1);
        Assert.Equal(600, pager.Offset.X, 0.5f);

        // A slow drag only turns the page if it is long.
        SlowDrag(-200);
        Assert.Equal(600, pager.Offset.X, 0.5f);
        SlowDrag(-400);
        Assert.Equal(1200, pager.Offset.X, 0.5f);
        // This drag begins on the last page, so it reports an edge and no page. The value true
        // stands for the end of the pager.
        SlowDrag(-400);
        Assert.Equal([1, 2], turned);
        Assert.Equal([true], edges);

        // A number beyond the last page is limited to the last one, 2.
        pager.TurnTo(7);
        Assert.Equal(2, pager.Page);
        // Setting Page jumps there at once: the progress is checked without playing a frame.
        pager.Page = 0;
        Assert.Equal(0, pager.ScrollProgress);

        void SlowDrag(float by)
        {
            Drag(GetScreenPosition(pager), GetScreenPosition(pager) + (by, 0), frames: 30, rest: 0.3f);
            PlayFor(1);
        }
    }

    [Fact]
    public void ASwipeOnATouchpadTurnsOnePage()
    {
        var pager = canvas.Add(new Pager { Size = (600, 400), Pages = [new(), new(), new(), new(), new()] });
        Move(GetScreenPosition(pager));
        var pages = new List<int>();
        // The second swipe begins while the first one is still slowing down. The third one goes back.
        foreach (var direction in new[] { -1, -1, 1 })
        {
            for (var i = 0; i < 45; i++)
            {
                // The swipe grows for five frames from 0.2 to 3, then fades by 12 % per frame.
                // That is about 35 steps in all, but only one page. At the end about 0.02 is left,
                // so the next swipe shows itself only by input that grows again.
                Stage.Input.Wheel(direction * (i < 5 ? 0.2f + 0.7f * i : 3.3f * MathF.Pow(0.88f, i - 5)));
                PlayFrame();
            }
            pages.Add(pager.Page);
        }
        // A mouse wheel turns one page per step.
        for (var i = 0; i < 10; i++)
        {
            Stage.Input.Wheel(-1);
            PlayFor(0.1f);
        }
        pages.Add(pager.Page);
        // The third swipe leads back to page 1. From there ten steps of the wheel could turn ten
        // pages, but the last of the five has the number 4.
        Assert.Equal([1, 2, 1, 4], pages);
    }

    /// <summary>Frames are long on slow computers, and while the next page loads its pictures.</summary>
    [Theory]
    [InlineData(0.05f, 2), InlineData(0.1f, 1), InlineData(0.25f, 1)]
    public void ASwipeTurnsOnePageHoweverLongTheFramesAre(float frame, int framesForAStep)
    {
        var pager = canvas.Add(new Pager { Size = (600, 400), Pages = [new(), new(), new(), new()] });
        Move(GetScreenPosition(pager));
        // Eight steps arrive, in the first two cases 0.1 s apart like those of the mouse wheel
        // above, which turn a page each. So the time between steps can't tell the two apart. Here
        // at most one frame without input lies between two steps.
        for (var i = 0; i < 8 * framesForAStep; i++)
        {
            if (i % framesForAStep == 0) Stage.Input.Wheel(-1);
            PlayFrame(frame);
        }
        Assert.Equal(1, pager.Page);
    }

    /// <summary>Touchpads on macOS report tenths of a step, and sometimes whole steps like a mouse wheel. On Linux, some only report whole steps.</summary>
    [Fact]
    public void WholeStepsWithinASwipeTurnNoFurtherPage()
    {
        var pager = canvas.Add(new Pager { Size = (600, 400), Pages = [new(), new(), new(), new()] });
        Move(GetScreenPosition(pager));
        for (var i = 0; i < 60; i++)
        {
            // Rounding to tenths yields whole steps in the midst of the swipe: 5 at first, 3 at i
            // = 10, 2 at i = 18, and 1 at i = 31 and 32. None of them may pass for a mouse wheel.
            Stage.Input.Wheel(-MathF.Round(5 * MathF.Pow(0.95f, i), 1));
            PlayFrame();
        }
        Assert.Equal(1, pager.Page);
        PlayFor(0.5f);
        // After the pause, whole steps in quick succession, 0.03 s apart, are one new swipe and
        // turn one more page. A fourth page exists, so a second turn would be noticed.
        for (var i = 0; i < 20; i++)
        {
            Stage.Input.Wheel(-1);
            PlayFor(0.03f);
        }
        Assert.Equal(2, pager.Page);
    }

    // ---- values ----

    [Fact]
    public void ASliderFollowsTheFingerButNotADragOfItsList()
    {
        var slider = new Slider { Size = (444, 60), Value = 0.5f };
        var list = canvas.Add(new Scroller { Size = (500, 500), Content = new Column { Size = (500, 1000), Align = Anchor.Top, Children = [slider] } });
        var changes = new List<float>();
        slider.Changed = changes.Add;
        Drag(GetScreenPosition(slider), GetScreenPosition(slider) + (100, 0));
        // The full range spans 400 of the 444 units, so 100 units add 0.25. The first units of the
        // drag aren't lost, unlike in a list.
        Assert.Equal(0.75f, slider.Value, 0.001f);
        Assert.Equal(0.75f, changes[^1], 0.001f);

        // The press is at the place of the value 0.5 - 150 / 400 = 0.125. As the finger then moves
        // upwards, the list takes the drag and the slider must keep 0.75.
        Drag(GetScreenPosition(slider) - (150, 0), GetScreenPosition(slider) + (-150, 100));
        Assert.Equal(0.75f, slider.Value, 0.001f);
        Assert.True(list.Offset.Y > 0);
    }

    [Fact]
    public void AToggleReportsChangesExceptSetWithoutNotify()
    {
        var changes = new List<bool>();
        var toggle = canvas.Add(new Toggle { Changed = changes.Add });
        Tap(toggle);
        toggle.IsOn = false;
        toggle.SetWithoutNotify(true);
        Assert.True(toggle.IsOn);
        // The tap reports true and the assignment reports false. The last change is visible in
        // IsOn only.
        Assert.Equal([true, false], changes);
    }

    // ---- text fields ----

    [Fact]
    public void ATextFieldConsumesTheKeysItUses()
    {
        var sent = "";
        var field = canvas.Add(new TextField { MaxLength = 8, Submitted = text => sent = text });
        Tap(field);
        Type("ab\ncd");
        // The line break is dropped, but the letters after it are kept.
        Assert.Equal("abcd", field.Text);
        PressKeys(Key.Left, Key.Left, Key.Backspace);
        Type("<b>XYZ!");
        // Backspace removes the b before the cursor, which leaves "acd". Of the new text only 8 -
        // 3 = 5 characters fit, and they go in at the cursor. The tag is kept as plain text.
        Assert.Equal("a<b>XYcd", field.Text);

        Stage.Input.KeyDown(Key.Backspace);
        Stage.Input.KeyDown(Key.Backspace);
        // Update and EndFrame are called separately, because WasPressed must be asked between
        // them. Both presses fall into one frame, and both must delete a character.
        Stage.Update(FrameTime);
        Assert.False(Stage.Input.WasPressed(Key.Backspace));
        Stage.EndFrame();
        Assert.Equal("a<b>cd", field.Text);

        PressKeys(Key.Enter);
        Assert.Equal("a<b>cd", sent);
        // Enter has ended the input, so these letters must not arrive in the field.
        Type("no");
        Assert.Equal("a<b>cd", field.Text);
    }

    [Fact]
    public void TextCanBeSelectedCopiedAndPasted()
    {
        var field = canvas.Add(new TextField { Text = "one two" });
        Tap(field);
        PressKeys(Key.End);
        PressKeysWhileHolding(Key.LeftShift, Key.Left, Key.Left, Key.Left);
        Assert.Equal("two", field.SelectedText);
        PressKeysWhileHolding(Key.LeftControl, Key.X);
        Assert.Equal("one ", field.Text);
        PressKeysWhileHolding(Key.LeftControl, Key.V, Key.V);
        Assert.Equal("one twotwo", field.Text);
        PressKeysWhileHolding(Key.LeftControl, Key.A, Key.V);
        Assert.Equal("two", field.Text);

        field.IsPassword = true;
        // The clipboard still holds "two" from the cut. It is emptied so that a copy from the
        // password field would show.
        Stage.Input.Clipboard.Text = "";
        PressKeysWhileHolding(Key.LeftControl, Key.A, Key.C);
        Assert.Equal("", Stage.Input.Clipboard.Text);
    }

    /// <summary>If a click right after typing selected the text, the next letter would replace all of it.</summary>
    [Fact]
    public void OnlyADoubleClickSelectsTheWholeText()
    {
        var field = canvas.Add(new TextField { Text = "one two" });
        field.Focus();
        Type("!");
        Tap(field);
        Assert.Equal("", field.SelectedText);
        Tap(field);
        Assert.Equal(field.Text, field.SelectedText);
    }

    [Fact]
    public void ATextFieldLosesFocusByAPressElsewhereByEscapeAndWhenHidden()
    {
        var field = canvas.Add(new TextField());
        Tap(field);
        Assert.True(field.IsFocused);
        Press((5, 5));
        Release();
        Assert.False(field.IsFocused);

        field.Focus();
        Stage.Input.KeyDown(Key.Escape);
        Stage.Update(FrameTime);
        // Unlike Backspace, Escape isn't consumed by the field, so other code can still react to
        // the same press.
        Assert.True(Stage.Input.WasPressed(Key.Escape) && !field.IsFocused);
        Stage.EndFrame();

        field.Focus();
        field.Active = false;
        PlayFrame();
        Assert.Null(Stage.Input.Focus);
    }

    // ---- layouts ----

    [Fact]
    public void ARowAlignsItsChildrenAndCanFitThem()
    {
        Node a = new() { Size = (50, 20) }, b = new() { Size = (30, 40), Pivot = (0, 0) }, hidden = new() { Size = (500, 500), Active = false };
        var row = canvas.Add(new Row { Size = (200, 100), Padding = (10, 0, 20, 0), Spacing = 5, Align = Anchor.Right, Children = [a, hidden, b] });
        // The right edge for children is 100 - 20 = 80, so b spans 50 to 80 and a spans -5 to 45,
        // with its centre at 20. The hidden child takes neither space nor spacing.
        Assert.Equal((20, 0), (a.X, a.Y));
        // With its pivot in the lower left corner, b is placed by that corner: 50, and half of its
        // height below the centre.
        Assert.Equal((50, -20), (b.X, b.Y));

        // The layout only sets positions when something changes, so tweens can move the children in between.
        a.X = 7;
        PlayFrame();
        Assert.Equal(7, a.X);
        row.FitWidth = true;
        row.FitHeight = true;
        hidden.Active = true;
        PlayFrame();
        // The width is 50 + 500 + 30, two gaps of 5 and the padding of 10 + 20. The height is that
        // of the tallest child.
        Assert.Equal((620, 500), (row.Width, row.Height));

        // Children with their own position take no space.
        hidden.IgnoresLayout = true;
        hidden.X = 3;
        PlayFrame();
        Assert.Equal((115, 40, 3), (row.Width, row.Height, hidden.X));
    }

    [Fact]
    public void NestedLayoutsFitInTheFirstFrame()
    {
        var label = new Label { Text = "wrapped into several lines", Wrap = true, Width = 150 };
        var inner = new Column { Padding = 10, FitWidth = true, FitHeight = true, Children = [label] };
        var outer = canvas.Add(new Column { FitHeight = true, Spacing = 10, Children = [inner, new Node { Size = (10, 10) }] });
        // No frame has been played yet, so the sizes must already be right after Add. The inner
        // column has to measure the label before the outer one can measure the inner column.
        Assert.True(label.TextExtent.Y > 60);
        Assert.Equal(label.TextExtent.Y + 20, inner.Height, 0.01f);
        Assert.Equal(inner.Height + 20, outer.Height, 0.01f);
        label.Text = "short";
        PlayFrame();
        // The padding adds 20, the spacing 10 and the second node 10. The new text must change
        // both columns within one frame.
        Assert.Equal(label.TextExtent.Y + 40, outer.Height, 0.01f);
    }

    [Fact]
    public void AGridFillsRowByRow()
    {
        var cells = Enumerable.Range(0, 5).Select(_ => new Node { Size = (40, 40) }).ToArray();
        var grid = canvas.Add(new Grid { Columns = 3, Spacing = (10, 20), FitWidth = true, FitHeight = true, Children = cells });
        // Three columns take 3 * 40 + 2 * 10 = 140, and two rows 2 * 40 + 20 = 100. Cell 4 is the
        // middle one of the second row.
        Assert.Equal(new Vec2(140, 100), grid.Size);
        Assert.Equal(new Vec2(-50, 30), cells[0].Position);
        Assert.Equal(new Vec2(0, -30), cells[4].Position);
    }

    // ---- keyboard input ----

    private static void Type(string text)
    {
        Stage.Input.Type(text);
        PlayFrame();
    }

    private static void PressKeys(params Key[] keys)
    {
        foreach (var key in keys)
        {
            // The key goes down and up within one frame and still counts as pressed. With a frame
            // per key, the same key can be given several times in a row.
            Stage.Input.KeyDown(key);
            Stage.Input.KeyUp(key);
            PlayFrame();
        }
    }

    private static void PressKeysWhileHolding(Key held, params Key[] keys)
    {
        Stage.Input.KeyDown(held);
        PressKeys(keys);
        Stage.Input.KeyUp(held);
        PlayFrame();
    }
}
