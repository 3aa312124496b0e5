using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The button of the win dialog that leads to the next level. Small icons show what else waits for the player.</summary>
public sealed class WinNextButton : Button
{
    /// <summary>Shown if the next level counts for the tournament.</summary>
    private readonly Panel tournamentIcon = new("Tournament") { Size = (68, 68), Anchor = Left, X = -48 };

    /// <summary>The panel with the next level's number.</summary>
    private readonly Row levelPlate;

    public WinNextButton() : base(Theme.Green, "Next", Theme.Title)
    {
        Name = "Next";
        Size = (356, 124);
        levelPlate = new Row
        {
            Picture = "ui/bar", Anchor = Bottom, Y = 6, Size = (136, 42), Spacing = 6,
            Children = [new Label { Text = "Level", TextSize = Theme.Small }, LevelText],
        };
        Add(tournamentIcon);
        Add(PuzzleGameButton);
        Add(levelPlate);
    }

    public Label LevelText { get; } = new("NextLevelText") { TextSize = Theme.Small };

    /// <summary>Shown while this week's puzzle game has levels left. The icon is the same as on that game's button on the map.</summary>
    public Button PuzzleGameButton { get; } = new()
    {
        Name = "Tiles", Size = (68, 68), Anchor = Right, X = 48,
        Click = static () => Toast.Instance?.ShowMessage("This week's puzzle game waits on the map."),
    };

    /// <summary>Hides the button before it appears with an animation.</summary>
    /// <param name="leadsToLevel">Whether the button starts the next level directly. Only then does it show the level's number.</param>
    public void Reset(int nextLevel, bool leadsToLevel)
    {
        tournamentIcon.Active = PlayMode.Current.NextScene == SceneNames.Tournament;
        tournamentIcon.Picture = TournamentAppearance.Current.Icon;
        var games = AppFacade.Instance.AdditionalGameManager;
        PuzzleGameButton.Active = games is { CanJoinActivity: true, AllLevelFinished: false };
        if (SideGame.FindByPlayMode(games.PlayMode) is { } game) PuzzleGameButton.Picture = game.MapButtonPicture;
        levelPlate.Active = leadsToLevel;
        LevelText.SetNumber(nextLevel, "N0");
        levelPlate.Scale = Vec2.Zero;
        Scale = Vec2.Zero;
    }

    /// <summary>Creates the animation in which the level's number appears.</summary>
    public Sequence ShowLevel() => new Sequence(this).Append(levelPlate.ScaleTo(1, 0.3f).Ease(Ease.BackOut));
}
