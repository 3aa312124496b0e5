using Quillet.Service;

namespace Quillet.Game;

/// <summary>How the others in the tournament see the player.</summary>
public sealed class WeekRankChangeNameDialog : Dialog
{
    private readonly NameField input = new() { Size = (Card.InnerWidth, 84) };
    private readonly Button save = new(Theme.Green, "Save") { Name = "Save" };

    private static WeekendRankData Player => Data.WeekendRankData;

    protected override Node CreateView()
    {
        input.Changed = name => save.Interactable = PlayerAppearance.CleanName(name) != "";
        input.Text = Player.UserName.Value ?? "";
        save.Interactable = PlayerAppearance.CleanName(input.Text) != "";
        save.Click = ClickSave;
        input.Submitted = _ => ClickSave();
        return new Card("Your name", Theme.Blue)
        {
            Close = ClickClose,
            Children = [input, save],
        };
    }

    /// <summary>Without a name nobody can be told from the others.</summary>
    private void ClickSave()
    {
        var name = PlayerAppearance.CleanName(input.Text);
        if (!isShowing || name == "") return;
        PlayButton();
        (Player.UserName.Value, Player.UserNameState.Value) = (name, WeekendRankData.NameTyped);
        EventDispatcher.TriggerEvent(GlobalEvents.WeekendRankChangeName);
        Close();
    }
}
