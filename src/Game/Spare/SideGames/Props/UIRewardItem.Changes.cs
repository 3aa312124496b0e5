/*
 * Finds the child nodes by name at each access, so "Icon" and "Count" must exist with the types
 * cast to here.
 */
namespace Quillet.Game.SideGames;

// Changes a reward that is already shown.
public sealed partial class UIRewardItem
{
    private Panel Icon => (Panel)Find("Icon")!;
    private Label CountLabel => (Label)Find("Count")!;

    public void SetText(string count) => CountLabel.Text = count;
    public void SetSprite(Picture picture) => Icon.Picture = picture;
    public Picture? GetSprite() => Icon.Picture;
}
