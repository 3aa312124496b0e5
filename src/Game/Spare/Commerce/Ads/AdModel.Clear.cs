/*
 * Resets four texts to empty and ecpm to zero, in place.
 */
namespace Quillet.Game;

public sealed partial class AdModel
{
    public void Clear()
    {
        ingame_position = ad_platform = placement_id = video_id = "";
        ecpm = 0;
    }
}
