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
    private readonly winInfoScripts playerCard = new(FaceSize * 1.2f) { Name = "Self", Picture = "ui/box-20", Color = "#ffd768", Size = (86, 126) };
    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Tints = ["#fff3b0", "#ffd76b", Color.White], Lifetime = (0.35f, 0.7f), Speed = (120, 320), Drag = 3,
        ParticleSize = (12, 30), SizesOverLifetime = [1, 0], UsesWorldSpace = true,
    };
    private readonly List<winInfoScripts> passedFriendCards = [];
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
        var lastRank = friends.Count + 1;
        ShowFriends(friends, friendsBelowBefore: lastRank - startRank, friendsBelowNow: lastRank - endRank);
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
    /// <param name="friendsBelowBefore">The number of friends with fewer points than the player before the win.</param>
    /// <param name="friendsBelowNow">The number of friends with fewer points than the player now.</param>
    private void ShowFriends(List<FBFriendItem> friends, int friendsBelowBefore, int friendsBelowNow)
    {
        otherFriends.DestroyChildrenNow();
        passedFriends.DestroyChildrenNow();
        otherFriends.X = passedFriends.X = 0;
        passedFriendCards.Clear();
        var first = Math.Max(friendsBelowBefore - NeighbourCount, 0);
        var end = Math.Min(friendsBelowNow + NeighbourCount, friends.Count);
        for (var i = first; i < end; i++)
        {
            var wasBelow = i < friendsBelowBefore;
            var isPassed = !wasBelow && i < friendsBelowNow;
            // Leaves one position and one rank free for the player, between the friends with fewer points and those with more.
            var position = i - friendsBelowBefore + (wasBelow ? 0 : 1);
            var rank = friends.Count - i + (wasBelow ? 1 : 0);
            var card = (isPassed ? passedFriends : otherFriends).Add(new winInfoScripts(FaceSize) { X = CardDistance * position });
            card.Show(friends[i].GetScore(), friends[i].photoUrl, ComputerFriend.FindNumber(friends[i].id) is not null, rank);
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
        while (startRank - shownRank < passedCount)
        {
            // The overtaken friend gets the rank that the player had before.
            var friend = passedFriendCards[startRank - shownRank];
            friend.SetRank(shownRank);
            friend.PunchScale((-0.2f, -0.2f), 0.15f, 1);
            shownRank--;
        }
        playerCard.SetRank(shownRank);
    }

    private static Panel CreateCloud(int shape, Vec2 place) => new() { Picture = $"bgeffect/cloud-{shape}", Size = (200, 100), Position = place };
}

/// <summary>Shows a player's picture, rank and score.</summary>
public sealed class winInfoScripts : Panel
{
    private readonly Photo photo;
    private readonly Label rankLabel = new("No") { TextSize = 22, Color = Theme.Ink };
    private readonly Label scoreLabel = new("Score") { TextSize = 20, Color = "#94500a", Y = -48 };

    public winInfoScripts(float photoSize)
    {
        photo = Add(new Photo(photoSize) { Y = 10 });
        Add(new Panel { Picture = "ui/dot", Size = (38, 38), Position = (-27, 40), Children = [rankLabel] });
        Add(scoreLabel);
    }

    public void Show(int score, string? url, bool isComputer, int rank)
    {
        scoreLabel.SetNumber(score, "N0");
        photo.Url = url;
        photo.IsComputer = isComputer;
        SetRank(rank);
    }

    public void SetRank(int rank) => rankLabel.SetNumber(rank, "N0");
}
