namespace Quillet.Service;

/// <summary>A player in the list of a week, as the others see them.</summary>
/// <param name="IsSignedIn">Else the name is one that the game has drawn.</param>
internal sealed record RankedPlayer(string Name, string Picture, bool IsSignedIn)
{
    public int Points { get; init; }
    public bool IsComputer { get; init; }

    public GloInfoCardModel CreateRow() => new()
    {
        fbName = IsSignedIn || IsComputer ? Name : "", tempName = IsSignedIn || IsComputer ? "" : Name, headUrl = Picture,
        score = $"{Points}", isComputer = IsComputer,
    };
}
