namespace Quillet.Game;

/// <summary>How the others in the tournament see the player.</summary>
public sealed class WeekRankChangeNameDialog : Dialog
{
    private readonly TextField input = new()
    {
        Size = (Card.Inside, 84), MaxLength = WeekendRankManager.UserNameMaxLen, Hint = "Your name",
        // In a text these two begin and end a format.
        Accepts = static letter => letter is not ('<' or '>'),
    };

    private static WeekendRankData Player => Data.WeekendRankData;

    protected override Node View()
    {
        input.Text = Player.UserName.Value ?? "";
        input.Label.TextSize = Theme.Heading;
        input.Submitted = _ => ClickSave();
        return new Card("Your name", Theme.Blue)
        {
            Close = ClickClose,
            Children = [input, new Button(Theme.Green, "Save") { Name = "Save", Click = Once(ClickSave) }],
        };
    }

    protected override void ShowComplete()
    {
        input.Focus();
        input.SelectAll();
    }

    private void ClickSave()
    {
        PlayButton();
        (Player.UserName.Value, Player.UserNameState.Value) = (input.Text, WeekendRankData.NameTyped);
        EventDispatcher.TriggerEvent(GlobalEvents.WeekendRankChangeName);
        Close();
    }
}
