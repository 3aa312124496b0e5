/*
 * A selectable card with a photo, a name and a level, made to be filled again for different
 * people. The list that owns the card calls Build whenever it binds a person to it, and handles
 * clicks through the inherited Changed callback. The card only displays the selection, while the
 * owner keeps the set of selected ids.
 */
using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A person whom the player can invite. A click selects or deselects the person.</summary>
public sealed class FriendItem : Toggle
{
    private readonly Photo photo = new(58) { Anchor = Left, X = 40 };
    private readonly Label nameText = new()
    {
        TextSize = Theme.Small + 2, Color = Theme.Ink, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (78, 13),
        Size = (96, 36), MinTextSize = 16,
    };
    private readonly Label currentLevelText = new("Level")
    {
        TextSize = 18, Color = Theme.SoftInk, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (78, -16), Size = (110, 24),
    };
    private readonly Panel checkMark = new("Check") { Picture = "ui/icon-check", Size = (34, 34), Anchor = Right, X = -26 };

    public FriendItem()
    {
        Name = "Friend";
        Picture = "ui/panel-cream";
        OffPicture = "ui/panel-blue";
        KnobPicture = null;
        foreach (var part in (Node[])[photo, nameText, currentLevelText, checkMark]) Add(part);
    }

    /// <summary>
    /// Empty until the first Build and replaced by each later one, so a click handler must read it
    /// at the time of the click.
    /// </summary>
    public string Id { get; private set; } = "";

    public void Build(FBFriendItem friend, bool selected)
    {
        Id = friend.id;
        nameText.Text = PlayerAppearance.CleanName(friend.name);
        currentLevelText.Text = $"Level {FaceBookManager.GetLevelNumber(friend):N0}";
        photo.Show(friend);
        SetSelected(selected);
    }

    public void SetSelected(bool selected)
    {
        // Changed isn't raised here, because its handler calls SetSelected itself and would
        // otherwise be triggered by its own update.
        SetWithoutNotify(selected);
        checkMark.Active = selected;
    }
}
