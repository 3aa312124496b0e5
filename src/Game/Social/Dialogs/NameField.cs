using Quillet.Service;

namespace Quillet.Game;

/// <summary>For the name by which others know the player. It takes only letters that they can read.</summary>
public sealed class NameField : TextField
{
    public NameField()
    {
        (MaxLength, Placeholder, Accepts) = (PlayerAppearance.MaxNameLength, "Your name", static letter => PlayerAppearance.IsAllowedInName(letter) && Font.Medium.Has(letter));
        Label.TextSize = Theme.Heading;
    }
}
