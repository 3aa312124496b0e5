/*
 * Checks how pointer input on the letter wheel turns into a selected word. The constructor starts
 * a game, marks the first tutorial as done and then loads eight different letters, so the tests
 * don't depend on the words of a real level. Letters are addressed by slot: GetLetter finds the
 * letter that is in a slot now, and GetPositions turns slots into screen positions. These go
 * through the Press, Move and Release helpers, or straight into Stage.Input where the events
 * within one frame matter. The result is read from SelectedLetters or from the game's WrongAnswer
 * and slideCount. A shuffle moves letters to other slots, so positions have to be fetched again
 * after it.
 */
namespace Quillet.Tests;

/// <summary>Swipes over the letter wheel, with letters that the tests define.</summary>
public sealed class LetterWheelTests : GameTest
{
    private readonly BaseGame game;
    private readonly Pan pan;

    public LetterWheelTests()
    {
        StartGame();
        // Skips the first tutorial, in which only one word can be swiped.
        Player.GuideData.FirstLevel.Value = true;
        PlayFor(4);
        game = LevelMaster.Instance.gamePtr;
        pan = game.Wheel;
        // No letter occurs twice, so a selected string tells exactly which slots were passed, and
        // two orders of the circle are equal only if no letter has moved.
        pan.Load(game, "BCDFGHKM");
    }

    /// <summary>
    /// Read live from the wheel. It is empty again once a swipe has ended, so tests read it before
    /// the release or within the WrongAnswer event.
    /// </summary>
    private string SelectedLetters => pan.lineDrawer.linkedWord;

    /// <summary>Numbers are slots on the circle, from the top counterclockwise.</summary>
    /// <param name="path">Slots that the pointer passes.</param>
    /// <param name="letters">Slots whose letters are selected at the end.</param>
    [Theory]
    [InlineData("0 1 2", "0 1 2")]
    [InlineData("0 2", "0 2")]
    [InlineData("0 4", "0 4")]
    [InlineData("0 1 2 1", "0 1")]
    [InlineData("0 1 2 1 0", "0")]
    [InlineData("0 1 2 3 0", "0 1 2 3")]
    public void SwipeSelectsTheIntendedLetters(string path, string letters)
    {
        // Starts the path at each of the eight letters, and again after they were shuffled.
        for (var offset = 0; offset < 16; offset++)
        {
            // Offsets 0 to 7 start at each slot once. The shuffle at 8 puts other letters into the
            // slots, and offsets 8 to 15 repeat the same paths over them.
            if (offset == 8)
            {
                pan.Shuffle();
                PlayFor(1);
            }
            // Fetched in each round, after the shuffle has played out, because the letters have
            // moved. Path "0 4" with offset 13 gives slots 13 % 8 = 5 and 17 % 8 = 1.
            var positions = GetPositions(path, offset);
            Press(positions[0]);
            // The fastest possible swipe has only one pointer event per letter.
            foreach (var position in positions[1..]) Move(position);
            // Going back to the previous letter removes the last one, so "0 1 2 1" leaves slots 0
            // and 1. Returning to a letter further back changes nothing: "0 1 2 3 0" keeps all
            // four.
            Assert.Equal(string.Concat(letters.Split(' ').Select(slot => GetLetter(int.Parse(slot) + offset).Letter)), SelectedLetters);
            Assert.Equal(SelectedLetters, pan.WordPreview.Word);
            Release();
        }
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1080, 2340)]
    [InlineData(1536, 2048)]
    [InlineData(1920, 1080)]
    public void LettersCanBePressedInAnyWindowSize(int width, int height)
    {
        Stage.Screen.Resize((width, height));
        for (var count = 3; count <= 8; count++)
        {
            // Takes the first letters of the string, so a count of 3 loads "BCD". The size of the
            // circle and the distance between letters differ with the count, hence the loop from 3
            // to 8.
            pan.Load(game, "BCDFGHKM"[..count]);
            pan.PlayLetterAppearAni();
            PlayFor(1);
            foreach (var letter in pan.panLettersList)
            {
                // Presses beside the centre of the letter, as fingers do.
                var position = Stage.UiCamera.ToScreen(letter.backImage.ToWorld(letter.backImage.Rect.Min * 0.6f));
                // Without this check, a letter placed outside the window could still pass, as
                // simulated presses aren't bound to the visible area.
                Assert.True(new Rect(Vec2.Zero, (width, height)).Contains(position));
                Press(position);
                Assert.Equal(letter.Letter, SelectedLetters);
                Release();
            }
        }
    }

    [Fact]
    public void SwipeBetweenTwoFramesIsRecognised()
    {
        var positions = GetPositions("0 3 5");
        // The pointer rests on slot 6 before the press. That letter must not become part of the
        // word.
        Stage.Input.Move(GetPositions("6")[0]);
        Stage.Input.Press(positions[0]);
        // The three points reach the wheel together in one frame, so it has to work through the
        // trail instead of looking only at the latest position.
        foreach (var position in positions) Stage.Input.AddTrailPoint(position);
        PlayFrame();
        Assert.Equal(GetLetter(0).Letter + GetLetter(3).Letter + GetLetter(5).Letter, SelectedLetters);

        // Within one frame the pointer reaches slot 1, is released there and goes on to slot 7.
        // The word must gain letter 1, but not letter 7.
        Stage.Input.Move(GetPositions("1")[0]);
        Stage.Input.Release(GetPositions("1")[0]);
        Stage.Input.Move(GetPositions("7")[0]);
        var word = SelectedLetters + GetLetter(1).Letter;
        string? submittedWord = null;
        // The word is copied inside the event, because the selection is already empty when
        // PlayFrame returns.
        game.WrongAnswer += () => submittedWord = SelectedLetters;
        PlayFrame();
        Assert.Equal(word, submittedWord);
        Assert.Equal("", SelectedLetters);
    }

    /// <summary>
    /// The pointer takes two frames or less from letter to letter, and each frame sees only one position. The press is reported after the pointer
    /// has already moved on.
    /// </summary>
    /// <param name="frame">Seconds per frame.</param>
    /// <param name="timePerLetter">Seconds from one letter to the next.</param>
    /// <param name="delay">Seconds between the start of the swipe and the first frame that sees it.</param>
    [Theory]
    [InlineData("0 1 2 3", 0.1f, 0.18f, 0.03f)]
    [InlineData("0 1 2 3", 0.1f, 0.18f, 0.08f)]
    [InlineData("0 4 7 2", 0.1f, 0.18f, 0.06f)]
    [InlineData("0 3 6 1", 0.02f, 0.04f, 0.009f)]
    [InlineData("0 2 4 6", 0.02f, 0.028f, 0.005f)]
    [InlineData("0 2 4 6", 0.02f, 0.028f, 0.017f)]
    public void FastSwipeSelectsAllItsLetters(string letters, float frame, float timePerLetter, float delay)
    {
        var positions = GetPositions(letters);
        Stage.Input.Move(positions[0]);
        PlayFrame(frame);
        PlayFrame(frame);
        // The time at which the pointer arrives at the last letter: four letters at 0.18 seconds
        // each take 3 * 0.18 = 0.54.
        var end = timePerLetter * (positions.Length - 1);
        for (var time = delay; ; time += frame)
        {
            // The whole part of the progress is the letter last passed, the fraction the way to
            // the next. At 0.28 seconds with 0.18 per letter it is about 1.56, a little past the
            // middle between the second and third letter. Both limits keep the pointer on the last
            // letter when the time runs over.
            var progress = Math.Min(time, end) / timePerLetter;
            var position = Vec2.Lerp(positions[(int)progress], positions[Math.Min((int)progress + 1, positions.Length - 1)], progress % 1);
            // True only in the first round, where time still has the exact value of delay. The
            // press names the first letter, although the move after it is already further along.
            if (time == delay) Stage.Input.Press(positions[0]);
            Stage.Input.Move(position);
            PlayFrame(frame);
            // Checked after the frame, so that the wheel has seen the pointer on the last letter
            // before the loop ends.
            if (time > end) break;
        }
        Assert.Equal(string.Concat(letters.Split(' ').Select(letter => GetLetter(int.Parse(letter)).Letter)), SelectedLetters);
    }

    [Fact]
    public void OnlyTheWordOfATutorialCanBeSelected()
    {
        var answer = GetLetter(2).Letter + GetLetter(5).Letter;
        pan.SetFixedAnswer(answer);
        var positions = GetPositions("0 2 7 5 4");
        // Slot 0 isn't part of the answer, so the press selects nothing. The word begins when the
        // pointer reaches slot 2, then skips 7 and ends with 5.
        Press(positions[0]);
        foreach (var position in positions[1..]) Move(position);
        Assert.Equal(answer, SelectedLetters);
    }

    [Theory]
    [InlineData("cover")]
    [InlineData("focus")]
    [InlineData("off")]
    [InlineData("settings")]
    public void InterruptedSwipeIsDiscarded(string interruption)
    {
        var positions = GetPositions("0 1 2");
        Press(positions[0]);
        Move(positions[1]);
        // The release falls into the interruption. The two letters selected so far must neither be
        // submitted nor come back when the interruption ends.
        SetInterrupted(interruption, true);
        PlayFrame();
        Release();
        SetInterrupted(interruption, false);
        PlayFrame();
        Assert.Equal("", SelectedLetters);
        Assert.DoesNotContain(pan.panLettersList, static letter => letter.backImage.Active);
        Assert.Equal(0, game.slideCount);

        // A new swipe must start from nothing, without the letters of the discarded one.
        Press(positions[2]);
        Assert.Equal(GetLetter(2).Letter, SelectedLetters);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OffersWaitForTheEndOfASwipe(bool isWon)
    {
        var hasRun = false;
        Press(GetPositions("0")[0]);
        pan.RunWhenIdle(0.5f, () => hasRun = true);
        // Longer than the requested 0.5 seconds, so it is the held pointer that keeps the action
        // back, not the delay.
        PlayFor(1);
        Assert.False(hasRun);
        if (isWon) game.GameComplete();
        Release();
        PlayFrame();
        // If the level was won during the swipe, the action doesn't run after the release.
        Assert.Equal(!isWon, hasRun);
    }

    [Fact]
    public void SingleLetterIsWrongButDoesNotCountAsASwipe()
    {
        var wrongWords = 0;
        game.WrongAnswer += () => wrongWords++;
        Tap(GetPositions("3")[0]);
        Assert.Equal(1, wrongWords);
        Assert.Equal(0, game.slideCount);
        Assert.DoesNotContain(pan.panLettersList, static letter => letter.backImage.Active);
        // There is no letter at the position of the wheel's own node, so this tap submits nothing
        // and the count stays at 1.
        Tap(GetScreenPosition(pan.Node));
        Assert.Equal(1, wrongWords);
    }

    [Fact]
    public void PressingALetterStopsItsAnimation()
    {
        Tap(GetPositions("3")[0]);
        PlayFor(0.1f);
        // The tap has submitted a wrong word, and its letter is still turning. The next press has
        // to set it upright at once.
        Assert.NotEqual(0, GetLetter(3).Node.Rotation);
        Press(GetPositions("3")[0]);
        Assert.Equal(0, GetLetter(3).Node.Rotation);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(8)]
    public void EachShuffleChangesTheOrder(int letters)
    {
        pan.Load(game, "BCDFGHKM"[..letters]);
        // Three letters have only six orders, so a purely random shuffle would often pass a single
        // round. Twelve rounds make a repeated order likely to show up.
        for (var i = 0; i < 12; i++)
        {
            var before = GetCircle();
            pan.Shuffle();
            PlayFrame();
            // A second press during the animation.
            pan.Shuffle();
            PlayFor(1);
            // Compares with the order before both shuffles, so the second one must not undo the
            // first.
            Assert.NotEqual(before, GetCircle());
            Assert.Equal(before.Order(), GetCircle().Order());
        }
    }

    [Fact]
    public void SwipeThatEndsOnTheShuffleButtonDoesNotShuffle()
    {
        var before = GetCircle();
        var shuffleButton = GetScreenPosition(pan.ShuffleButton);
        Press(shuffleButton);
        foreach (var position in GetPositions("0 3")) Move(position);
        Move(shuffleButton);
        Release();
        PlayFor(1);
        Assert.Equal(before, GetCircle());
        Assert.Equal(1, game.slideCount);
        // Shows that the position really hits the button. Otherwise the unchanged order above
        // would prove nothing.
        Tap(shuffleButton);
        PlayFor(1);
        Assert.NotEqual(before, GetCircle());
    }

    [Theory]
    [InlineData("cover")]
    [InlineData("off")]
    public void SwipeThatStartsTooEarlyCountsOnceTheWheelIsEnabled(string interruption)
    {
        var positions = GetPositions("0 1 2 3");
        SetInterrupted(interruption, isInterrupted: true);
        Press(positions[0]);
        Move(positions[1]);
        Assert.Equal("", SelectedLetters);
        SetInterrupted(interruption, isInterrupted: false);
        // The wheel picks up the swipe in this frame, where the pointer is now. Slot 1 is
        // therefore the first letter, and slot 0, passed while the wheel was disabled, is missing.
        PlayFrame();
        foreach (var position in positions[2..]) Move(position);
        Assert.Equal(string.Concat(GetLetter(1).Letter, GetLetter(2).Letter, GetLetter(3).Letter), SelectedLetters);
        Release();
    }

    /// <summary>
    /// Focus and canControl are set to the opposite of isInterrupted, the cover to its value. A
    /// name other than the first three raises the event of the settings.
    /// </summary>
    private void SetInterrupted(string interruption, bool isInterrupted)
    {
        if (interruption == "cover") game.forbidenCtrlCover.Active = isInterrupted;
        else if (interruption == "focus") Stage.SetFocused(!isInterrupted);
        else if (interruption == "off") pan.lineDrawer.canControl = !isInterrupted;
        else EventDispatcher.TriggerEvent(GlobalEvents.OnSettingSlideShow, isInterrupted);
    }

    /// <summary>Returns the letters in their order on the circle.</summary>
    private string GetCircle() => string.Concat(pan.Circle.LocalPositions.Select(position =>
        pan.panLettersList.Single(letter => Vec2.Distance(letter.Node.Position, position) < 1).Letter));

    /// <summary>
    /// Slots wrap around: with eight letters, slot 9 is slot 1. Single throws if two letters claim
    /// the same slot.
    /// </summary>
    private PanLetter GetLetter(int slot) => pan.panLettersList.Single(letter => letter.Slot == slot % pan.panLettersList.Count);

    private Vec2[] GetPositions(string slots, int offset = 0) =>
        [.. slots.Split(' ').Select(slot => GetScreenPosition(GetLetter(int.Parse(slot) + offset).Node))];
}
