namespace Quillet.Game;

/// <summary>What happens to a ranking reward, from the end of the week to the inbox. Reports contain these numbers.</summary>
public static class RankRewardStep
{
    public const int Due = 0, Given = 1, ShownInInbox = 2, Invalid = 4, Started = 9;

    /// <summary>The reward must wait, because the player hasn't visited the map in the new week yet.</summary>
    public const int Delayed = 10;
}
