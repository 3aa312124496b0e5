using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Shows the player's rank among friends after a win. If the player has overtaken friends, their pictures move past the player's picture. The player
/// doesn't have to wait for this animation.
/// </summary>
public sealed class winFriendComp : Panel
{
    private const float CardDistance = 88, FaceSize = 60, SkyDistance = 140;

    // Times in seconds. If the player has overtaken friends, their pictures move. Otherwise, the sky in the background moves.
    private const float MoveStart = 0.5f, SecondsPerFriend = 0.2f, SkyStart = 1.3f, SkyDuration = 0.5f;

    /// <summary>The number of friends shown on each side of the player.</summary>
    private const int NeighbourCount = 2;

    private readonly Node sky = new("Sky")
    {
        Children = [CreateCloud(0, (-160, 20)), CreateCloud(1, (20, -24)), CreateCloud(3, (190, 26)), CreateCloud(0, (330, -10))],
    };
    private readonly Node otherFriends = new("Others"), passedFriends = new("Passed");
    private readonly RankedFace playerCard = new(FaceSize * 1.2f) { Name = "Self", Picture = "ui/box-20", Color = "#ffd768", Size = (86, 126) };
    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Tints = ["#fff3b0", "#ffd76b", Color.White], Lifetime = (0.35f, 0.7f), Speed = (120, 320), Drag = 3,
        ParticleSize = (12, 30), SizesOverLifetime = [1, 0], UsesWorldSpace = true,
    };
    private readonly List<RankedFace> passedFriendCards = [];

    /// <summary>The player's rank before and after the win, and the one that is shown now.</summary>
    private int startRank, endRank, shownRank;

    public winFriendComp()
    {
        Name = "WinFriends";
        Picture = "ui/panel-blue";
        Size = (Card.InnerWidth, 138);
        Active = false;
        Add(new Node { Anchor = Anchor.Fill, Size = (-16, 0), ClipsChildren = true, Children = [sky, otherFriends, passedFriends] });
        Add(sparks);
        Add(playerCard);
        Add(new Button
        {
            Name = "ShareFriends", Picture = Theme.Green.Round, Icon = "ui/share", IconSize = 26, Size = (58, 58),
            Anchor = Anchor.TopRight, Position = (-6, 4), Click = () => ShareRankDialog.Open(endRank, "winfriend"),
        });
    }

    /// <summary>Shows the player's rank before the win. Hidden if the player isn't signed in or has fewer than two friends.</summary>
    /// <param name="scoreBefore">The player's total score before the win.</param>
    /// <param name="scoreNow">The player's total score after the win.</param>
    public void StartFunc(int scoreBefore, int scoreNow)
    {
        var self = Data.FireBaseData;
        var friends = CUtils.GetOrderedFriends().FindAll(friend => friend.id != self.FBUserID);
        Active = AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn() && friends.Count > 1;
        if (!Active) return;
        startRank = 1 + friends.Count(friend => friend.GetScore() > scoreBefore);
        endRank = 1 + friends.Count(friend => friend.GetScore() > scoreNow);
        shownRank = startRank;
        playerCard.Show(scoreNow, self.FaceBookImageUrl, isComputer: false, shownRank);
        ShowFriends(friends);
        sky.X = 0;
        if (startRank == endRank) sky.MoveXTo(-SkyDistance, SkyDuration).Delay(SkyStart);
    }

    /// <summary>Returns the animation in which the player overtakes friends, or null if the player hasn't overtaken anybody.</summary>
    public Tween? StartOverAnimation()
    {
        var passedCount = startRank - endRank;
        if (!Active || passedCount <= 0) return null;
        return new Sequence(this)
            .Insert(0, static () => Sound.Instance?.Play(Sound.Others.PassFriend, 1))
            .Insert(0, playerCard.ScaleTo(1.15f, 0.3f).Ease(Ease.BackOut))
            .Insert(MoveStart, () => sparks.Burst(16))
            .Insert(MoveStart, this.TweenValue(0, passedCount + 1, SecondsPerFriend * (passedCount + 1), MoveFriends))
            .Append(playerCard.ScaleTo(1, 0.3f).Ease(Ease.BackOut));
    }

    /// <summary>Creates the cards of the friends whom the player has overtaken, and of the friends next to them.</summary>
    /// <param name="friends">All friends in ascending order of their scores.</param>
    private void ShowFriends(List<FBFriendItem> friends)
    {
        otherFriends.DestroyChildrenNow();
        passedFriends.DestroyChildrenNow();
        otherFriends.X = passedFriends.X = 0;
        passedFriendCards.Clear();
        // Everybody in the order of their ranks before the win. The player's own place contains null.
        List<FBFriendItem?> ranking = [.. friends.AsEnumerable().Reverse()];
        ranking.Insert(startRank - 1, null);
        var firstRank = Math.Max(endRank - NeighbourCount, 1);
        var lastRank = Math.Min(startRank + NeighbourCount, ranking.Count);
        for (var rank = lastRank; rank >= firstRank; rank--)
        {
            if (ranking[rank - 1] is not { } friend) continue;
            var isPassed = rank >= endRank && rank < startRank;
            var card = (isPassed ? passedFriends : otherFriends).Add(new RankedFace(FaceSize) { X = CardDistance * (startRank - rank) });
            card.Show(friend.GetScore(), friend.photoUrl, ComputerFriend.FindNumber(friend.id) is not null, rank);
            if (isPassed) passedFriendCards.Add(card);
        }
    }

    /// <summary>Moves the friends' cards and updates the ranks on them.</summary>
    /// <param name="steps">
    /// How many cards the overtaken friends have moved. In the end, they have moved one card further than the other friends, because they also pass
    /// the player.
    /// </param>
    private void MoveFriends(float steps)
    {
        passedFriends.X = -CardDistance * steps;
        otherFriends.X = -CardDistance * steps * passedFriendCards.Count / (passedFriendCards.Count + 1);
        var passedCount = Math.Min((int)steps, passedFriendCards.Count);
        for (var i = startRank - shownRank; i < passedCount; i++)
        {
            // The overtaken friend gets the rank that the player had before.
            var friend = passedFriendCards[i];
            friend.SetRank(shownRank);
            friend.PunchScale((-0.2f, -0.2f), 0.15f, 1);
            shownRank--;
        }
        playerCard.SetRank(shownRank);
    }

    private static Panel CreateCloud(int shape, Vec2 position) => new() { Picture = $"bgeffect/cloud-{shape}", Size = (200, 100), Position = position };
}
