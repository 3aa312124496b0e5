/*
 * Builds a card with a picture of the player's photo, name, rank and total score, and a button
 * that shares it. Open carries the rank in the Coins field of the dialog data and the report name
 * in Text, and CreateView reads both back from there. ShareScore is a separate row that the other
 * share dialogs can also place in their pictures.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Lets the player share a picture of their rank among friends.</summary>
public sealed class ShareRankDialog : Dialog
{
    /// <param name="kind">The name of the kind of picture in reports.</param>
    public static void Open(int rank, string kind = "rank") =>
        DialogController.Instance?.ShowDialog(DialogType.ShareRankDialog, DialogShow.STACK, new DialogData { Coins = rank, Text = kind });

    protected override Node CreateView()
    {
        var self = Data.FireBaseData;
        var area = new ShareArea(
            new Photo(120, "gold") { PictureName = self.FaceBookImageUrl, Anchor = Left, X = 96 },
            new Caption(self.FBUsername, Theme.Heading, Theme.Blue) { X = 40, Y = 96 },
            new Row
            {
                X = 40, Y = 38, FitWidth = true, FitHeight = true, Spacing = 10,
                Children = [new Panel { Picture = "ui/icon-trophy", Size = (76, 76) }, new Caption($"{dialogData.Coins:N0}", Theme.Title + 12, Theme.Gold)],
            },
            new Caption("among friends", Theme.Body, Theme.Gold) { X = 40, Y = -20 },
            new ShareScore { X = 40, Y = -76 });
        // A null Text falls back to "rank", the same value as the default of Open, so the button
        // has a kind to report.
        return new Card("Your place", Theme.Gold) { Close = ClickClose, Spacing = 28, Children = [area, new ButtonFBShare(dialogData.Text ?? "rank", area)] };
    }
}

/// <summary>Shows the player's total score.</summary>
public sealed class ShareScore : Row
{
    public ShareScore()
    {
        FitWidth = true;
        FitHeight = true;
        Spacing = 8;
        Add(new Panel { Picture = "ui/icon-glowing-star", Size = (44, 44) });
        // The score is formatted once, when the row is created, so a later change of the score
        // doesn't appear in it.
        Add(new Caption($"{Data.ScoreData.All_PlayerScore:N0}", Theme.Heading, Theme.Blue));
    }
}
