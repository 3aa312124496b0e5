using Quillet.Service;

namespace Quillet.Game;

/// <summary>A row of the weekly ranking. In the player's own row, a button lets the player share their rank, or sign in first.</summary>
public sealed class RankGloInfoCard : RankRow
{
    private readonly Button? signInButton, shareButton;

    /// <param name="hasActionButton">Whether the player's own row has a button to share the rank or to sign in.</param>
    public RankGloInfoCard(float width = TallCard.InnerWidth, bool hasActionButton = true) : base(width)
    {
        if (!hasActionButton) return;
        signInButton = Content.Add(CreateActionButton("Sign in", Theme.Blue));
        signInButton.Click = static () => DialogController.Instance?.ShowDialog(DialogType.FBSignIn);
        shareButton = Content.Add(CreateActionButton(LanguageManager.Get("Common_Btn_Share"), Theme.Green));
        shareButton.Click = static () =>
        {
            var all = CUtils.GetOrderedFriendsIncludeSelf();
            ShareRankDialog.Open(all.Count - all.FindIndex(static one => one.id == Data.FireBaseData.FBUserID));
        };
    }

    public void Init(GloInfoCardModel row, int rank)
    {
        var isSelf = Data.RankData.IsSelf(row);
        Show(rank, PlayerAppearance.CleanName(row.Name), RankData.GetPoints(row), row.headUrl, row.isComputer, isSelf);
        var signedIn = AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn();
        signInButton?.Active = isSelf && !signedIn;
        shareButton?.Active = isSelf && signedIn;
    }
}
