using Quillet.Service;

namespace Quillet.Game;

/// <summary>A player in the ranking of a week. From their own row players share their place, or sign in.</summary>
public sealed class RankGloInfoCard : RankRow
{
    private readonly Button? LoginFB;

    /// <param name="offers">Whether the own row has its button.</param>
    public RankGloInfoCard(float width = TallCard.Inside, bool offers = true) : base(width)
    {
        if (!offers) return;
        LoginFB = Content.Add(Choice("Sign in", Theme.Blue));
        LoginFB.Click = static () => DialogController.instance?.ShowDialog(DialogType.FBSignIn);
    }

    public void Init(GloInfoCardModel row, int rank)
    {
        var isSelf = Data.RankData.IsSelf(row);
        Show(rank, Look.Name(row.Name), RankData.Points(row), row.headUrl, row.isComputer, isSelf);
        LoginFB?.Active = isSelf && !AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn();
    }
}
