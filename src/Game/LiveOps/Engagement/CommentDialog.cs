/*
 * Collects a short text and passes it, with the star count from the dialog parameters, to
 * BQAnalyReport. The button and the field's submit event both lead to OnClickComment, which closes
 * the dialog only after a comment was reported.
 */
namespace Quillet.Game;

/// <summary>Asks a player who has given a bad rating what could be better.</summary>
public sealed class CommentDialog : Dialog
{
    private const int MaxCommentLength = 300;

    private readonly TextField commentField = new()
    {
        Size = (Card.InnerWidth, 84), MaxLength = MaxCommentLength, Placeholder = "What should be better?",
    };

    protected override Node CreateView()
    {
        commentField.Submitted = _ => OnClickComment();
        return new Card("Your comment", Theme.Blue)
        {
            Close = ClickClose,
            Children = [
                new Panel { Picture = "ui/icon-speech", Size = (110, 110) },
                new Paragraph("Thank you for your rating!" + (ServiceConnection.IsLocal ? " What you write stays on this computer." : "")),
                commentField,
                new Button(Theme.Green, "Done") { Name = "Send", Click = OnClickComment },
            ],
        };
    }

    private void OnClickComment()
    {
        // A submit or click that arrives while the dialog isn't showing must not report anything.
        if (!isShowing) return;
        PlayButton();
        if (commentField.Text.Trim() == "")
        {
            Toast.Instance?.ShowMessage("Please write something first.");
            return;
        }
        // Without dialog parameters the star count is reported as 0.
        BQAnalyReport.Comment(dialogParams?.getExtraInt(RateDialog.StarCountKey, 0) ?? 0, commentField.Text.Trim());
        Toast.Instance?.ShowMessage("Thank you!");
        Close();
    }
}
