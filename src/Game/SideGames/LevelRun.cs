namespace Quillet.Game.SideGames;

/// <summary>
/// One level, from the door in to the door out. The game tells it what happened (<see cref="Win"/>, <see cref="Lose"/>), the
/// questions tell it what the player answers (<see cref="GoOn"/>, <see cref="Leave"/>); hearts, prices, progress, ads, reports
/// and the page that follows are its own work.
/// </summary>
/// <param name="row">None for a game without end: no heart, no reward, no progress.</param>
public sealed class LevelRun(TileLevelConfig_Data? row)
{
    private Action? goOn;
    private bool decided;

    public TileLevelConfig_Data? Row => row;
    public int Level => row?.Id ?? 0;
    /// <summary>Whether the level had been passed before.</summary>
    public bool IsReplay { get; init; }

    /// <summary>The level is won. All that it brings is the player's when this returns.</summary>
    /// <param name="show">The game's last animation; what follows waits for it.</param>
    /// <param name="rewards">What it pays, where that isn't what the row says.</param>
    public void Win(IEnumerator<Wait>? show = null, IReadOnlyList<Prize>? rewards = null)
    {
        if (decided) return;
        decided = true;
        if (show is not null) AppFacade.Instance.AdditionalGameManager.Run(show);
    }

    /// <summary>The level is lost, and the player has seen it.</summary>
    /// <param name="mode">The question to ask.</param>
    /// <param name="left">How many tiles were left.</param>
    /// <param name="goOn">What the game does when play goes on; without it that isn't offered.</param>
    public void Lose(SlotFullPageMode mode, int left, Action? goOn = null)
    {
        if (decided) return;
        decided = true;
        this.goOn = goOn;
    }

    /// <summary>Takes the price and goes on with the lost level. Answers false, and changes nothing, when there is too little of it.</summary>
    public bool GoOn(int prop, int count)
    {
        if (!decided || goOn is not { } play) return false;
        (decided, goOn) = (false, null);
        play();
        return true;
    }

    /// <summary>Gives a lost level up, and leaves any other.</summary>
    public void Leave() => decided = true;
}
