using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Shows the player's place among friends after a win. Friends whom the player has overtaken move past the player's picture, while the place counts
/// down. The player can go on without waiting for this animation.
/// </summary>
public sealed class winFriendComp : Panel
{
    private const float CardDistance = 88, FaceSize = 60, SkyDistance = 140;
    // In seconds: when the friends start to move, how long each of them takes, and the movement of the sky if the player has passed nobody
    private const float MoveStart = 0.5f, SecondsPerFriend = 0.2f, SkyStart = 1.3f, SkyDuration = 0.5f;

    /// <summary>The number of friends that are visible on each side of the player.</summary>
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

    /// <summary>Shows the player's place before the win. Hidden if the player has fewer than two friends or isn't signed in.</summary>
    /// <param name="scoreBefore">The player's total score before the win.</param>
    /// <param name="scoreNow">The total score after it.</param>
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
        ShowFriends(friends, friends.Count + 1 - startRank, friends.Count + 1 - endRank);
        sky.X = 0;
        if (startRank == endRank) sky.MoveXTo(-SkyDistance, SkyDuration).Delay(SkyStart);
    }

    /// <summary>Returns the animation in which the player passes friends, or null if no friend was passed.</summary>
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

    /// <summary>Creates the cards of the passed friends and of those next to them.</summary>
    /// <param name="friends">In ascending order of their scores.</param>
    /// <param name="friendsBelowBefore">The number of friends with fewer points than the player before the win.</param>
    /// <param name="friendsBelowNow">The number of friends with fewer points than the player now.</param>
    private void ShowFriends(List<FBFriendItem> friends, int friendsBelowBefore, int friendsBelowNow)
    {
        otherFriends.DestroyChildrenNow();
        passedFriends.DestroyChildrenNow();
        otherFriends.X = passedFriends.X = 0;
        passedFriendCards.Clear();
        for (var i = Math.Max(friendsBelowBefore - NeighbourCount, 0); i < Math.Min(friendsBelowNow + NeighbourCount, friends.Count); i++)
        {
            var wasBelow = i < friendsBelowBefore;
            var isPassed = !wasBelow && i < friendsBelowNow;
            // The player takes one position and one rank between the friends below and those above.
            var position = i - friendsBelowBefore + (wasBelow ? 0 : 1);
            var rank = friends.Count - i + (wasBelow ? 1 : 0);
            var card = (isPassed ? passedFriends : otherFriends).Add(new winInfoScripts(FaceSize) { X = CardDistance * position });
            card.Show(friends[i].GetScore(), friends[i].photoUrl, ComputerFriend.FindNumber(friends[i].id) is not null, rank);
            if (isPassed) passedFriendCards.Add(card);
        }
    }

    /// <summary>Moves the friends and updates the places.</summary>
    /// <param name="steps">
    /// How far the passed friends have moved, in cards. They move one card further than the others, since they also have to pass the player.
    /// </param>
    private void MoveFriends(float steps)
    {
        passedFriends.X = -CardDistance * steps;
        otherFriends.X = -CardDistance * steps * passedFriendCards.Count / (passedFriendCards.Count + 1);
        var passedCount = Math.Min((int)steps, passedFriendCards.Count);
        while (startRank - shownRank < passedCount)
        {
            // The friend takes the player's previous place.
            var friend = passedFriendCards[startRank - shownRank];
            friend.SetRank(shownRank);
            friend.PunchScale((-0.2f, -0.2f), 0.15f, 1);
            shownRank--;
        }
        playerCard.SetRank(shownRank);
    }

    private static Panel CreateCloud(int shape, Vec2 place) => new() { Picture = $"bgeffect/cloud-{shape}", Size = (200, 100), Position = place };
}

/// <summary>Shows a player's picture, place and score.</summary>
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
