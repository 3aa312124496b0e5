namespace Quillet.Game;

/// <summary>A page of the game's help.</summary>
/// <param name="LoadMessages">The messages that the page sends to its <see cref="SampleWebView"/> when it is shown.</param>
public sealed record HelpPage(string Title, IReadOnlyList<HelpPart> Parts, params string[] LoadMessages);

/// <summary>A heading, a text, or a link to another page.</summary>
/// <param name="Text">Names in braces, such as "{game_version}", are replaced by <see cref="HelpPlaceholders"/>.</param>
/// <param name="Page">The linked page.</param>
public sealed record HelpPart(HelpPart.Kinds Kind, string Text, string? Page = null)
{
    public enum Kinds { Heading, Text, Link }
}
