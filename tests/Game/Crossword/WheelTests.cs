/*
 * Swipes over the letter wheel with simulated input and checks which letters become linked, when a
 * stroke is handed in, and what interrupts or blocks it. The constructor starts the game and loads
 * eight different letters, so each linked string shows exactly which letters were met. Tests name
 * letters by slot: Places turns slots into screen positions, On finds the letter in a slot, and
 * Linked reads the word built so far. Positions are read when Places is called, so it has to be
 * called again after letters have moved.
 */
namespace Quillet.Tests;

/// <summary>The wheel of the play scene, with letters of the test's own, under a hand that swipes.</summary>
public sealed class WheelTests : GameTest
{
    private readonly BaseGame game;
    private readonly Pan pan;

    public WheelTests()
    {
        StartGame();
        // The first lesson takes no word but its own.
        AppFacade.Instance.GetDataManager.GuideData.FirstLevel.Value = true;
        PlayFor(4);
        game = LevelMaster.instance.gamePtr;
        pan = game._pan;
        pan.Load(game, "BCDFGHKM");
    }

    private string Linked => pan.lineDrawer.linkedWord;

    /// <summary>Numbers are places on the circle, the first at the top, the others against the clock.</summary>
    [Theory]
    [InlineData("0 1 2", "0 1 2")]
    [InlineData("0 2", "0 2")]
    [InlineData("0 4", "0 4")]
    [InlineData("0 1 2 1", "0 1")]
    [InlineData("0 1 2 1 0", "0")]
    [InlineData("0 1 2 3 0", "0 1 2 3")]
    public void SwipeSelectsTheIntendedLetters(string way, string letters)
    {
        // From every letter, and again when they have changed places.
        for (var turn = 0; turn < 16; turn++)
        {
            // Turns 0 to 7 start from each of the eight slots, and turns 8 to 15 repeat this with
            // the letters shuffled.
            if (turn == 8)
            {
                pan.Shuffle();
                PlayFor(1);
            }
            var places = Places(way, turn);
            Press(places[0]);
            // As fast as can be: one report from letter to letter.
            foreach (var place in places[1..]) Move(place);
            // Going back to the previous letter drops the last one, so "0 1 2 1" leaves two
            // letters, but returning to the first from further on adds nothing.
            Assert.Equal(string.Concat(letters.Split(' ').Select(slot => On(int.Parse(slot) + turn).letter)), Linked);
            Assert.Equal(Linked, pan.textPreview.Word);
            Release();
        }
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1080, 2340)]
    [InlineData(1536, 2048)]
    [InlineData(1920, 1080)]
    public void EveryLetterIsInReachInEveryWindow(int width, int height)
    {
        Stage.Screen.Resize((width, height));
        for (var count = 3; count <= 8; count++)
        {
            pan.Load(game, "BCDFGHKM"[..count]);
            // The letters have to finish appearing before their positions are measured.
            pan.PlayLetterAppearAni();
            PlayFor(1);
            foreach (var letter in pan.panLettersList)
            {
                // Fingers don't meet the middle.
                var place = Stage.UiCamera.ToScreen(letter.backImage.ToWorld(letter.backImage.Rect.Min * 0.6f));
                // The point lies 60% of the way from the image's local origin to a corner. It has
                // to be inside the window, or no finger could reach it.
                Assert.True(new Rect(Vec2.Zero, (width, height)).Contains(place));
                Press(place);
                Assert.Equal(letter.letter, Linked);
                Release();
            }
        }
    }

    [Fact]
    public void AWholeStrokeBetweenTwoFramesCounts()
    {
        var places = Places("0 3 5");
        Stage.Input.Move(Places("6")[0]);
        Stage.Input.Press(places[0]);
        // All these points arrive before a single frame is played, so the wheel must read the
        // trail, not just the latest position. Slot 6, visited before the press, must not count.
        foreach (var place in places) Stage.Input.AddTrailPoint(place);
        PlayFrame();
        Assert.Equal(On(0).letter + On(3).letter + On(5).letter, Linked);
        Stage.Input.Move(Places("1")[0]);
        Stage.Input.Release(Places("1")[0]);
        // This move follows the release within the same frame, so slot 7 must stay out of the
        // word, while slot 1, where the release happened, belongs to it.
        Stage.Input.Move(Places("7")[0]);
        var word = Linked + On(1).letter;
        string? handedIn = null;
        // The handler reads the word while the event is raised, because it is empty by the end of
        // the frame.
        game.WrongAnswer += () => handedIn = Linked;
        PlayFrame();
        Assert.Equal(word, handedIn);
        Assert.Equal("", Linked);
    }

    /// <summary>A letter in two frames or less, of which each sees one place; the press itself is heard of late, and where it was.</summary>
    [Theory]
    [InlineData("0 1 2 3", 0.1f, 0.18f, 0.03f)]
    [InlineData("0 1 2 3", 0.1f, 0.18f, 0.08f)]
    [InlineData("0 4 7 2", 0.1f, 0.18f, 0.06f)]
    [InlineData("0 3 6 1", 0.02f, 0.04f, 0.009f)]
    [InlineData("0 2 4 6", 0.02f, 0.028f, 0.005f)]
    [InlineData("0 2 4 6", 0.02f, 0.028f, 0.017f)]
    public void AQuickStrokeKeepsItsLetters(string letters, float frame, float leg, float late)
    {
        var places = Places(letters);
        Stage.Input.Move(places[0]);
        PlayFrame(frame);
        PlayFrame(frame);
        var end = leg * (places.Length - 1);
        // Time counts from the start of the stroke, and the first frame comes late. In the first
        // case frames fall at 0.03, 0.13 and 0.23, so the second letter, reached at 0.18, is never
        // sampled itself.
        for (var time = late; ; time += frame)
        {
            // The whole part is the last letter passed, the rest the way to the next: 0.27 seconds
            // at 0.18 per letter give 1.5, halfway between the second and third. Limiting the time
            // to the end keeps the hand on the last letter.
            var way = Math.Min(time, end) / leg;
            var at = Vec2.Lerp(places[(int)way], places[Math.Min((int)way + 1, places.Length - 1)], way % 1);
            if (time == late) Stage.Input.Press(places[0]);
            Stage.Input.Move(at);
            PlayFrame(frame);
            if (time > end) break;
        }
        Assert.Equal(string.Concat(letters.Split(' ').Select(letter => On(int.Parse(letter)).letter)), Linked);
    }

    [Fact]
    public void ALessonAllowsItsWordOnly()
    {
        var answer = On(2).letter + On(5).letter;
        pan.SetFixedAnswer(answer);
        // The stroke meets slots 0, 7 and 4 besides the answer's 2 and 5, and these must be
        // skipped without ending it.
        var places = Places("0 2 7 5 4");
        Press(places[0]);
        foreach (var place in places[1..]) Move(place);
        Assert.Equal(answer, Linked);
    }

    [Theory]
    [InlineData("cover")]
    [InlineData("focus")]
    [InlineData("off")]
    [InlineData("settings")]
    public void AnInterruptedStrokeLeavesNothingBehind(string by)
    {
        var places = Places("0 1 2");
        Press(places[0]);
        Move(places[1]);
        Interrupt(by, true);
        PlayFrame();
        // The finger lifts while the interruption lasts, so the wheel must not resume or count the
        // old stroke when it ends.
        Release();
        Interrupt(by, false);
        PlayFrame();
        Assert.Equal("", Linked);
        Assert.DoesNotContain(pan.panLettersList, static letter => letter.backImage.Active);
        Assert.Equal(0, game.slideCount);

        Press(places[2]);
        Assert.Equal(On(2).letter, Linked);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OffersWaitForTheEndOfAStroke(bool won)
    {
        var came = false;
        Press(Places("0")[0]);
        pan.RunWhenIdle(0.5f, () => came = true);
        // The half second is over long before this ends, so only the finger still on the wheel
        // holds the callback back.
        PlayFor(1);
        Assert.False(came);
        if (won) game.GameComplete();
        Release();
        PlayFrame();
        // One frame after the release is enough for the callback, unless the level was won during
        // the stroke.
        Assert.Equal(!won, came);
    }

    [Fact]
    public void OneLetterIsWrongButNoWord()
    {
        var wrong = 0;
        game.WrongAnswer += () => wrong++;
        Tap(Places("3")[0]);
        Assert.Equal((1, 0), (wrong, game.slideCount));
        Assert.DoesNotContain(pan.panLettersList, static letter => letter.backImage.Active);
        // A tap on the middle of the wheel meets no letter, so the count of wrong answers stays at
        // one.
        Tap(GetScreenPosition(pan.Node));
        Assert.Equal(1, wrong);
    }

    [Fact]
    public void WhoGoesOnWhileALetterShakesItsHeadFindsItUpright()
    {
        Tap(Places("3")[0]);
        PlayFor(0.1f);
        Assert.NotEqual(0, On(3).Node.Rotation);
        Press(Places("3")[0]);
        // The press has to set the letter upright at once, without waiting for the shake to run
        // out.
        Assert.Equal(0, On(3).Node.Rotation);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(8)]
    public void EachShuffleChangesPlaces(int letters)
    {
        pan.Load(game, "BCDFGHKM"[..letters]);
        for (var i = 0; i < 12; i++)
        {
            var before = Circle();
            pan.Shuffle();
            PlayFrame();
            // An impatient second press.
            pan.Shuffle();
            PlayFor(1);
            // With three letters, a purely random order would repeat the old one in one of six
            // cases, so twelve rounds would probably reveal it.
            Assert.NotEqual(before, Circle());
            Assert.Equal(before.Order(), Circle().Order());
        }
    }

    [Fact]
    public void AStrokeThatEndsOnTheShuffleButtonIsOnlyAStroke()
    {
        var before = Circle();
        var middle = GetScreenPosition(pan.shuffleButton);
        Press(middle);
        foreach (var place in Places("0 3")) Move(place);
        Move(middle);
        Release();
        PlayFor(1);
        Assert.Equal((before, 1), (Circle(), game.slideCount));
        // A plain tap on the same spot still shuffles, which shows that the stroke before really
        // ended on the button.
        Tap(middle);
        PlayFor(1);
        Assert.NotEqual(before, Circle());
    }

    [Theory]
    [InlineData("cover")]
    [InlineData("off")]
    public void AStrokeThatBeginsTooEarlyCountsFromWhenTheWheelIsFree(string by)
    {
        var places = Places("0 1 2 3");
        Interrupt(by, on: true);
        Press(places[0]);
        Move(places[1]);
        Assert.Equal("", Linked);
        Interrupt(by, on: false);
        PlayFrame();
        foreach (var place in places[2..]) Move(place);
        // Slot 0 was left while the wheel was blocked and is lost. Slot 1 counts because the
        // finger rests there when the wheel becomes free.
        Assert.Equal(string.Concat(On(1).letter, On(2).letter, On(3).letter), Linked);
        Release();
    }

    private void Interrupt(string by, bool on)
    {
        if (by == "cover") game.forbidenCtrlCover.Active = on;
        else if (by == "focus") Stage.SetFocused(!on);
        else if (by == "off") pan.lineDrawer.canControl = !on;
        else EventDispatcher.TriggerEvent(GlobalEvents.OnSettingSlideShow, on);
    }

    /// <summary>
    /// Reads the letters in the order of their places. Single throws if a place has no letter
    /// within one unit, so call this only when the letters have come to rest.
    /// </summary>
    private string Circle() => string.Concat(pan.letterLocalPositions.Select(place =>
        pan.panLettersList.Single(letter => Vec2.Distance(letter.Node.Position, place) < 1).letter));

    /// <summary>
    /// Slots wrap around, so slot 9 of eight letters is slot 1, which lets callers add a turn
    /// without checking the range.
    /// </summary>
    private PanLetter On(int slot) => pan.panLettersList.Single(letter => letter.slot == slot % pan.numLetters);

    private Vec2[] Places(string slots, int turn = 0) => [.. slots.Split(' ').Select(slot => GetScreenPosition(On(int.Parse(slot) + turn).Node))];
}
