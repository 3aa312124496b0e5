namespace Quillet.Service;

/// <summary>A player in the ranking of a week, as other players see them.</summary>
/// <param name="IsSignedIn">Whether the player has chosen the name. Otherwise the game has generated it.</param>
internal sealed record RankedPlayer(string Name, string Picture, bool IsSignedIn)
{
    public int Points { get; init; }
    public bool IsComputer { get; init; }

    public GloInfoCardModel CreateRow()
    {
        var hasChosenName = IsSignedIn || IsComputer;
        return new()
        {
            fbName = hasChosenName ? Name : "", tempName = hasChosenName ? "" : Name, headUrl = Picture, score = $"{Points}", isComputer = IsComputer,
        };
    }
}
