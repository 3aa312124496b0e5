using Quillet.Service;

namespace Quillet.Game;

/// <summary>A text field for the name that other players see. Accepts only letters that the game's font contains.</summary>
public sealed class NameField : TextField
{
    public NameField()
    {
        MaxLength = PlayerAppearance.MaxNameLength;
        Placeholder = "Your name";
        Accepts = static letter => PlayerAppearance.IsAllowedInName(letter) && Font.Medium.CanShow(letter);
        Label.TextSize = Theme.Heading;
    }
}
