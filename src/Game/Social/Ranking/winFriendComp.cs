using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Where the player stands among friends, on the card of a win. Those whom the win has passed slide by under the player, whose place
/// counts down meanwhile. Nobody has to wait for it.
/// </summary>
public sealed class winFriendComp : Panel
{
    private const float Step = 126, FaceSize = 60, MoveStart = 0.5f, TimeForOne = 0.2f;

    private readonly Node header = new("Header");
    private readonly winInfoScripts selfInfo = new(FaceSize * 1.2f) { Name = "Self", Picture = "ui/box-20", Color = "#ffd768", Size = (112, 126) };
    private readonly List<winInfoScripts> passed = [];
    private int _startRank, _endRank, shown;

    public winFriendComp()
    {
        (Name, Picture, Size, Active) = ("WinFriends", "ui/panel-blue", (Card.Inside, 138), false);
        Add(new Node { Anchor = Anchor.Fill, Size = (-16, 0), Clip = true, Children = [header] });
        Add(selfInfo);
        Add(new Button { Name = "ShareFriends", Picture = Theme.Green.Round, Icon = "ui/share", IconSize = 26, Size = (58, 58), Anchor = Anchor.TopRight, Position = (-6, -6), Click = () => ShareRankDialog.Open(_endRank, "winfriend") });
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
    }

    /// <summary>None if nobody was passed.</summary>
    public Tween? StartOverAnimation()
    {
        var over = _startRank - _endRank;
        if (!Active || over <= 0) return null;
        var way = Step * (over + 1);
        return new Sequence(this)
            .Insert(0, static () => Sound.instance?.Play(Sound.Others.PassFriend, 1))
            .Insert(0, selfInfo.ScaleTo(1.15f, 0.3f).Ease(Ease.BackOut))
            .Insert(MoveStart, header.Number(0, -way, TimeForOne * (over + 1), Roll))
            .Append(selfInfo.ScaleTo(1, 0.3f).Ease(Ease.BackOut));
    }

    /// <param name="from">How many friends were below the player.</param>
    /// <param name="to">How many are now.</param>
    private void ShowFriends(List<FBFriendItem> friends, int from, int to)
    {
        header.DestroyChildrenNow();
        header.X = 0;
        passed.Clear();
        for (var i = Math.Max(from - 1, 0); i < Math.Min(to + 2, friends.Count); i++)
        {
            // Where the player comes to stand, there is a gap.
            var place = i < from ? -1 : i - from + (i >= to && to > from ? 2 : 1);
            var card = header.Add(new winInfoScripts(FaceSize) { X = place * Step });
            card.SetInfo(friends[i].GetScore(), friends[i].photoUrl, Neighbour.Number(friends[i].id) is not null, friends.Count - i + (i < from ? 1 : 0));
            if (i >= from && i < to) passed.Add(card);
        }
    }

    private void Roll(float x)
    {
        header.X = x;
        var behind = Math.Min((int)(-x / Step), passed.Count);
        for (; _startRank - shown < behind; shown--) passed[_startRank - shown].SetNo(shown);
        selfInfo.SetNo(shown);
    }
}

/// <summary>One player there: face, place and points.</summary>
public sealed class winInfoScripts : Panel
{
    private readonly Photo _photo;
    private readonly Label _No = new("No") { TextSize = 22, Color = Theme.Ink }, _score = new("Score") { TextSize = 20, Color = "#94500a", Y = -48 };

    public winInfoScripts(float face)
    {
        _photo = Add(new Photo(face) { Y = 10 });
        Add(new Panel { Picture = "ui/dot", Size = (38, 38), Position = (-34, 40), Children = [_No] });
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
