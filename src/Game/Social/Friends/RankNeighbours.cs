using Quillet.Service;

namespace Quillet.Game;

/// <summary>Shows the friends next to the player in the ranking. When the player overtakes friends, their pictures move to the left.</summary>
public sealed class RankNeighbours : Node
{
    private const float CardDistance = 88, FaceSize = 60;

    /// <summary>The number of friends shown on each side of the player.</summary>
    private const int FriendsPerSide = 2;

    // Overtaken friends move further than the others, so they have a parent node of their own.
    private readonly Node overtakenFriends = new("Passed"), otherFriends = new("Others");

    /// <summary>The cards of the overtaken friends. The player passes the first one first.</summary>
    private readonly List<RankedFace> overtakenCards = [];

    /// <summary>The player's rank before the win.</summary>
    private int startRank;

    public RankNeighbours() : base("Neighbours")
    {
        Add(otherFriends);
        Add(overtakenFriends);
    }

    /// <summary>How many friends the player has already passed in the animation.</summary>
    public int PassedCount { get; private set; }

    /// <summary>Creates the cards of the friends whom the player has overtaken, and of the friends next to them.</summary>
    /// <param name="friends">All friends, the highest score first.</param>
    /// <param name="endRank">The player's rank after the win.</param>
    public void Show(IEnumerable<FBFriendItem> friends, int startRank, int endRank)
    {
        this.startRank = startRank;
        Clear();
        // Everybody in the order of their ranks before the win. The player's own place contains null.
        List<FBFriendItem?> ranking = [.. friends];
        ranking.Insert(startRank - 1, null);
        var firstRank = Math.Max(endRank - FriendsPerSide, 1);
        var lastRank = Math.Min(startRank + FriendsPerSide, ranking.Count);
        for (var rank = lastRank; rank >= firstRank; rank--)
        {
            if (ranking[rank - 1] is not { } friend) continue;
            var isOvertaken = rank >= endRank && rank < startRank;
            var card = (isOvertaken ? overtakenFriends : otherFriends).Add(new RankedFace(FaceSize) { X = CardDistance * (startRank - rank) });
            card.Show(friend.GetScore(), friend.photoUrl, ComputerFriend.FindNumber(friend.id) is not null, rank);
            if (isOvertaken) overtakenCards.Add(card);
        }
    }

    /// <summary>Moves the cards and updates the ranks on them.</summary>
    /// <param name="steps">
    /// How many cards the overtaken friends have moved. In the end, they have moved one card further than the other friends, because they also pass
    /// the player.
    /// </param>
    public void Move(float steps)
    {
        overtakenFriends.X = -CardDistance * steps;
        otherFriends.X = -CardDistance * steps * overtakenCards.Count / (overtakenCards.Count + 1);
        while (PassedCount < Math.Min((int)steps, overtakenCards.Count))
        {
            // The overtaken friend gets the rank that the player had before.
            var card = overtakenCards[PassedCount];
            card.SetRank(startRank - PassedCount);
            card.PunchScale((-0.2f, -0.2f), 0.15f, 1);
            PassedCount++;
        }
    }

    private void Clear()
    {
        overtakenFriends.DestroyChildrenNow();
        otherFriends.DestroyChildrenNow();
        overtakenFriends.X = 0;
        otherFriends.X = 0;
        overtakenCards.Clear();
        PassedCount = 0;
    }
}
