namespace Quillet.Game;

/// <summary>
/// The buttons below the pages of the dictionary. The list of all found words has arrows and a page number. Otherwise, there are at most two words,
/// which have tabs.
/// </summary>
public sealed class DictionaryNavigation : Row
{
    private readonly bool isList;
    private readonly Label pageNumber = new() { TextSize = Theme.Body, Color = Theme.SoftInk, Size = (150, 60) };

    // The arrows to the previous and the next word, or the tabs of the two words.
    private readonly Button leftButton;
    private readonly Button rightButton;

    public DictionaryNavigation(bool isList, Action showPrevious, Action showNext)
    {
        this.isList = isList;
        Name = "Places";
        FitWidth = true;
        FitHeight = true;
        Spacing = 20;
        leftButton = Add(isList ? CreateArrow("ui/arrow-left", showPrevious) : CreateTab(showPrevious));
        if (isList) Add(pageNumber);
        rightButton = Add(isList ? CreateArrow("ui/arrow-right", showNext) : CreateTab(showNext));
    }

    /// <summary>Updates the buttons after the page has changed.</summary>
    public void Show(IReadOnlyList<string> words, int index)
    {
        if (isList) ShowPageNumber(index, words.Count);
        else ShowTabs(words, index);
    }

    private void ShowPageNumber(int index, int count)
    {
        pageNumber.Text = $"{index + 1}/{count}";
        SetArrowVisible(leftButton, index > 0);
        SetArrowVisible(rightButton, index < count - 1);
    }

    private void ShowTabs(IReadOnlyList<string> words, int index)
    {
        Active = words.Count > 1;
        if (words.Count < 2) return;
        leftButton.Text = words[0].ToUpperInvariant();
        rightButton.Text = words[1].ToUpperInvariant();
        leftButton.Interactable = index == 1;
        rightButton.Interactable = index == 0;
    }

    /// <summary>Makes an arrow transparent instead of inactive, so that it keeps its space in the row.</summary>
    private static void SetArrowVisible(Button arrow, bool isVisible)
    {
        arrow.Alpha = isVisible ? 1 : 0;
        arrow.Interactable = isVisible;
    }

    private static Button CreateArrow(Picture icon, Action click) => new()
    {
        Picture = Theme.Purple.Round, Icon = icon, Size = (92, 92), Click = click,
    };

    private static Button CreateTab(Action click) => new(Theme.Purple, "", Theme.Body)
    {
        Picture = Theme.Purple.Small, DisabledPicture = Theme.Grey.Small, Size = (220, 72), Click = click,
    };
}
