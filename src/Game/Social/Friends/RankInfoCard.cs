using Quillet.Service;

namespace Quillet.Game;

/// <summary>The actions of the button in a friend's row. "Sent" and "Invited" mean that the player has already sent coins or an invitation.</summary>
public enum RankRowAction { Share, Send, Sent, Invite, Invited }

/// <summary>A friend's row in the ranking. Its button sends coins or an invitation to the friend.</summary>
public sealed class RankInfoCard : RankRow
{
    /// <summary>One button for each <see cref="RankRowAction"/>, in the same order.</summary>
    private readonly Button[] buttons =
    [
        CreateActionButton(LanguageManager.Get("Common_Btn_Share"), Theme.Green),
        CreateActionButton(LanguageManager.Get("RankSend"), Theme.Blue, "ui/icon-coin"), CreateActionButton("Sent", Theme.Grey, "ui/icon-coin"),
        CreateActionButton("Invite", Theme.Green), CreateActionButton("Invited", Theme.Grey),
    ];

    private int rank;
    private FBFriendItem? friend;

    public RankInfoCard(Action<FBFriendItem> click) : base(TallCard.InnerWidth)
    {
        foreach (var button in buttons) Content.Add(button).Click = () => click(friend!);
        buttons[(int)RankRowAction.Share].Click = () => ShareRankDialog.Open(rank);
    }

    public void SetCardInfo(FBFriendItem friend, int rank, RankRowAction action)
    {
        this.friend = friend;
        this.rank = rank;
        Show(rank, friend, isSelf: friend.id == Data.FireBaseData.FBUserID);
        for (var i = 0; i < buttons.Length; i++) buttons[i].Active = i == (int)action;
    }
}
