using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Where the player stands among friends, on the card of a win. Those whom the win has passed slide by under the player, whose place
/// counts down meanwhile. Nobody has to wait for it.
/// </summary>
public sealed class winFriendComp : Panel
{
    private const float Step = 88, FaceSize = 60, MoveStart = 0.5f, TimeForOne = 0.2f;
    private const float SkyStart = 1.3f, SkyWay = 140, SkyTime = 0.5f;
    /// <summary>So many friends have room on each side of the player.</summary>
    private const int Beside = 2;

    private readonly Node bgImage = new("Sky") { Children = [Cloud(0, (-160, 20)), Cloud(1, (20, -24)), Cloud(3, (190, 26)), Cloud(0, (330, -10))] };
    private readonly Node others = new("Others"), passedOnes = new("Passed");
    private readonly winInfoScripts selfInfo = new(FaceSize * 1.2f) { Name = "Self", Picture = "ui/box-20", Color = "#ffd768", Size = (86, 126) };
    private readonly Particles selfWinPar = new("Sparks")
    {
        Picture = "ui/spark", Tints = ["#fff3b0", "#ffd76b", Color.White], Lifetime = (0.35f, 0.7f), Speed = (120, 320), Drag = 3,
        PieceSize = (12, 30), SizesOverLifetime = [1, 0], InWorld = true,
    };
    private readonly List<winInfoScripts> passed = [];
    private int _startRank, _endRank, shown;

    public winFriendComp()
    {
        (Name, Picture, Size, Active) = ("WinFriends", "ui/panel-blue", (Card.InnerWidth, 138), false);
        Add(new Node { Anchor = Anchor.Fill, Size = (-16, 0), Clip = true, Children = [bgImage, others, passedOnes] });
        Add(selfWinPar);
        Add(selfInfo);
        Add(new Button
        {
            Name = "ShareFriends", Picture = Theme.Green.Round, Icon = "ui/share", IconSize = 26, Size = (58, 58),
            Anchor = Anchor.TopRight, Position = (-6, 4), Click = () => ShareRankDialog.Open(_endRank, "winfriend"),
        });
    }

    /// <summary>Shows the places before the win; nothing for a player without friends.</summary>
    public void StartFunc(int before, int now)
    {
        var self = Data.FireBaseData;
        var friends = CUtils.GetOrderedFriends().FindAll(friend => friend.id != self.FBUserID);
        Active = AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn() && friends.Count > 1;
        if (!Active) return;
        (_startRank, _endRank) = (1 + friends.Count(friend => friend.GetScore() > before), 1 + friends.Count(friend => friend.GetScore() > now));
        selfInfo.SetInfo(now, self.FaceBookImageUrl, false, shown = _startRank);
        ShowFriends(friends, friends.Count + 1 - _startRank, friends.Count + 1 - _endRank);
        bgImage.X = 0;
        if (_startRank == _endRank) bgImage.MoveXTo(-SkyWay, SkyTime).Delay(SkyStart);
    }

    /// <summary>None if nobody was passed.</summary>
    public Tween? StartOverAnimation()
    {
        var over = _startRank - _endRank;
        if (!Active || over <= 0) return null;
        return new Sequence(this)
            .Insert(0, static () => Sound.instance?.Play(Sound.Others.PassFriend, 1))
            .Insert(0, selfInfo.ScaleTo(1.15f, 0.3f).Ease(Ease.BackOut))
            .Insert(MoveStart, () => selfWinPar.Burst(16))
            .Insert(MoveStart, this.TweenValue(0, over + 1, TimeForOne * (over + 1), Roll))
            .Append(selfInfo.ScaleTo(1, 0.3f).Ease(Ease.BackOut));
    }

    /// <param name="from">How many friends were below the player.</param>
    /// <param name="to">How many are now.</param>
    private void ShowFriends(List<FBFriendItem> friends, int from, int to)
    {
        others.DestroyChildrenNow();
        passedOnes.DestroyChildrenNow();
        others.X = passedOnes.X = 0;
        passed.Clear();
        for (var i = Math.Max(from - Beside, 0); i < Math.Min(to + Beside, friends.Count); i++)
        {
            var isPassed = i >= from && i < to;
            var card = (isPassed ? passedOnes : others).Add(new winInfoScripts(FaceSize) { X = Step * (i < from ? i - from : i - from + 1) });
            card.SetInfo(friends[i].GetScore(), friends[i].photoUrl, ComputerFriend.FindNumber(friends[i].id) is not null, friends.Count - i + (i < from ? 1 : 0));
            if (isPassed) passed.Add(card);
        }
    }

    /// <param name="steps">Those who are passed go one more than the others, past the player.</param>
    private void Roll(float steps)
    {
        passedOnes.X = -Step * steps;
        others.X = -Step * steps * passed.Count / (passed.Count + 1);
        for (; _startRank - shown < Math.Min((int)steps, passed.Count); shown--)
        {
            var friend = passed[_startRank - shown];
            friend.SetNo(shown);
            friend.PunchScale((-0.2f, -0.2f), 0.15f, 1);
        }
        selfInfo.SetNo(shown);
    }

    private static Panel Cloud(int shape, Vec2 place) => new() { Picture = $"bgeffect/cloud-{shape}", Size = (200, 100), Position = place };
}

/// <summary>One player there: face, place and points.</summary>
public sealed class winInfoScripts : Panel
{
    private readonly Photo _photo;
    private readonly Label _No = new("No") { TextSize = 22, Color = Theme.Ink }, _score = new("Score") { TextSize = 20, Color = "#94500a", Y = -48 };

    public winInfoScripts(float face)
    {
        _photo = Add(new Photo(face) { Y = 10 });
        Add(new Panel { Picture = "ui/dot", Size = (38, 38), Position = (-27, 40), Children = [_No] });
        Add(_score);
    }

    public void SetInfo(int score, string? url, bool isComputer, int no)
    {
        _score.SetNumber(score, "N0");
        (_photo.url, _photo.IsComputer) = (url, isComputer);
        SetNo(no);
    }

    public void SetNo(int no) => _No.SetNumber(no, "N0");
}
