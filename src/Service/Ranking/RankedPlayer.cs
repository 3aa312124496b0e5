namespace Quillet.Service;

/// <summary>A player in the weekly ranking, as other players see them.</summary>
/// <param name="IsSignedIn">Whether the player has signed in and chosen a name. Other players have a generated name.</param>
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
