namespace Quillet.Game;

/// <summary>
/// Shows the player's rank among friends after a win. If the player has overtaken friends, their pictures move past the player's picture. The player
/// doesn't have to wait for this animation.
/// </summary>
public sealed class winFriendComp : Panel
{
    private const float FaceSize = 72, SkyDistance = 140;

    // Times in seconds. If the player has overtaken friends, their pictures move. Otherwise, the sky in the background moves.
    private const float MoveStart = 0.5f, SecondsPerFriend = 0.2f, SkyStart = 1.3f, SkyDuration = 0.5f;

    private readonly Node sky = new("Sky")
    {
        Children = [CreateCloud(0, (-160, 20)), CreateCloud(1, (20, -24)), CreateCloud(3, (190, 26)), CreateCloud(0, (330, -10))],
    };
    private readonly RankNeighbours friends = new();
    private readonly RankedFace playerCard = new(FaceSize) { Name = "Self", Picture = "ui/box-20", Color = "#ffd768", Size = (86, 126) };
    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Tints = ["#fff3b0", "#ffd76b", Color.White], Lifetime = (0.35f, 0.7f), Speed = (120, 320), Drag = 3,
        ParticleSize = (12, 30), SizesOverLifetime = [1, 0], UsesWorldSpace = true,
    };

    // The player's rank before and after the win
    private int startRank, endRank;

    public winFriendComp()
    {
        Name = "WinFriends";
        Picture = "ui/panel-blue";
        Size = (Card.InnerWidth, 138);
        Active = false;
        Add(new Node { Anchor = Anchor.Fill, Size = (-16, 0), ClipsChildren = true, Children = [sky, friends] });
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
        var allFriends = CUtils.GetOrderedFriends().FindAll(friend => friend.id != self.FBUserID);
        Active = AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn() && allFriends.Count > 1;
        if (!Active) return;
        startRank = 1 + allFriends.Count(friend => friend.GetScore() > scoreBefore);
        endRank = 1 + allFriends.Count(friend => friend.GetScore() > scoreNow);
        playerCard.Show(scoreNow, self.FaceBookImageUrl, isComputer: false, startRank);
        allFriends.Reverse();
        friends.Show(allFriends, startRank, endRank);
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

    private void MoveFriends(float steps)
    {
        friends.Move(steps);
        playerCard.SetRank(startRank - friends.PassedCount);
    }

    private static Panel CreateCloud(int shape, Vec2 position) => new() { Picture = $"bgeffect/cloud-{shape}", Size = (200, 100), Position = position };
}
