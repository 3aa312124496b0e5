/*
 * Edits the player's tournament name in a card and stores the cleaned text. The button and the
 * field's submit action both end in ClickSave, and CleanName decides both whether the button is
 * enabled and what is saved.
 */
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Lets the player change the name that others see in the tournament.</summary>
public sealed class WeekRankChangeNameDialog : Dialog
{
    private readonly NameField nameField = new() { Size = (Card.InnerWidth, 84) };
    private readonly Button saveButton = new(Theme.Green, "Save") { Name = "Save" };

    private static WeekendRankData TournamentState => Data.WeekendRankData;

    protected override Node CreateView()
    {
        nameField.Changed = name => saveButton.Interactable = PlayerAppearance.CleanName(name) != "";
        nameField.Text = TournamentState.UserName.Value ?? "";
        // Set here too, so the button suits the initial text even if assigning it doesn't call
        // Changed.
        saveButton.Interactable = PlayerAppearance.CleanName(nameField.Text) != "";
        saveButton.Click = ClickSave;
        nameField.Submitted = _ => ClickSave();
        return new Card("Your name", Theme.Blue)
        {
            Close = ClickClose,
            Children = [nameField, saveButton],
        };
    }

    /// <summary>Saves the name. An empty name is ignored.</summary>
    private void ClickSave()
    {
        var name = PlayerAppearance.CleanName(nameField.Text);
        // Submitting the field bypasses the disabled button, so an empty name must be rejected
        // here as well.
        if (!isShowing || name == "") return;
        PlayButton();
        TournamentState.UserName.Value = name;
        TournamentState.UserNameState.Value = WeekendRankData.TypedName;
        // Sent after both values are stored, so listeners read the new name.
        EventDispatcher.TriggerEvent(GlobalEvents.WeekendRankChangeName);
        Close();
    }
}
