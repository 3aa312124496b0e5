namespace Quillet.Tests;

public class ExternalProgramsTests
{
    /// <summary>Addresses can come from the service. A file could be a program, and opening it would start it.</summary>
    [Theory]
    [InlineData("https://example.org/a page", "https://example.org/a%20page")]
    [InlineData("mailto:help@example.org?subject=Help", "mailto:help@example.org?subject=Help")]
    [InlineData("file:///usr/bin/true", null)]
    [InlineData("/usr/bin/true", null)]
    [InlineData("true", null)]
    [InlineData("ms-settings:display", null)]
    [InlineData("", null)]
    public void OnlyWebPagesAndMailsAreOpened(string address, string? expected) => Assert.Equal(expected, ExternalPrograms.FindSafeAddress(address));
}
