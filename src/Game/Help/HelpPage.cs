namespace Quillet.Game;

/// <summary>A page of the game's help.</summary>
/// <param name="OffersContact">Whether the player can write to the support team from this page.</param>
public sealed record HelpPage(string Title, IReadOnlyList<HelpPart> Parts, bool OffersContact = false);

/// <summary>A heading, a text, or a link to another page.</summary>
/// <param name="Text">Names in braces, such as "{game_version}", are replaced by values from <see cref="SampleWebView"/>.</param>
/// <param name="Page">The linked page.</param>
public sealed record HelpPart(HelpPart.Kinds Kind, string Text, string? Page = null)
{
    public enum Kinds { Heading, Text, Link }
}
