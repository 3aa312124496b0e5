using Quillet.Service;

namespace Quillet.Game;

/// <summary>A field for the player's public name. Accepts only letters that the game's font can show to others.</summary>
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
