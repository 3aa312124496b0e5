/*
 * Lets the player win a level in three steps, made with the step button or the prop, which both
 * call Go. OnBeginOpen needs LevelRun.Game to be a PracticeGame, and restarts the count unless the
 * player returns from another page.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>The page of <see cref="PracticeGame"/>.</summary>
public sealed class UIPractice : LevelPage
{
    private const int Needed = 3;

    private readonly Caption title = new("", Theme.Title, Theme.Blue);
    private readonly Label found = new() { TextSize = Theme.Heading };
    private readonly Node props = new("Props") { Anchor = Bottom, Y = 280 };
    private int steps;

    protected override Node View() => new Panel("Practice")
    {
        Anchor = Fill, Color = "#7f9df0",
        Children = [
            new Housed(new Button(Theme.Blue, "Back") { Name = "Back", Size = (200, 96), Click = ClickClose }) { Anchor = TopLeft, Position = (180, -110) },
            new Housed(title) { Anchor = Top, Y = -300 },
            new Housed(found) { Y = 260 },
            new Housed(new Button(Theme.Green, "A step") { Name = "Step", Click = Go }),
            new Housed(new Button(Theme.Coral, "Lose") { Name = "Lose", Click = Lose }) { Y = -220 },
            props,
        ],
    };

    protected override void OnBeginOpen(bool pIsBack)
    {
        if (pIsBack) return;
        steps = 0;
        title.Text = LevelRun.Row is null ? "Practice" : $"Level {LevelRun.Level}";
        // A page kept in memory still holds the prop of its last opening, so that one goes before
        // the current one is added.
        props.DestroyChildrenNow();
        props.Add(new Housed(new TileGamePropItem(((PracticeGame)LevelRun.Game!).Prop) { Use = Go }));
        Tell();
    }

    private void Go()
    {
        if (!LevelRun.IsPlaying) return;
        steps++;
        Tell();
        // Testing for equality calls Win at the third step only, after Tell has shown "3 of 3
        // steps".
        if (steps == Needed) LevelRun.Win();
    }

    /// <summary>
    /// After 1 step, this passes 3 - 1 = 2, the steps still missing.
    /// </summary>
    private void Lose() => LevelRun.Lose(SlotFullPageMode.Failed, Needed - steps, Tell);

    private void Tell() => found.Text = $"{steps} of {Needed} steps";
}
