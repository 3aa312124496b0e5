/*
 * Remembers whether the panel counts as shown, which is false until ShowOrHide sets it.
 */
namespace Quillet.Game;

/// <summary>The side panel with the settings.</summary>
public sealed class SettingPanel : Component
{
    public bool isShowing { get; private set; }
    public bool isAnimPlaying { get; private set; }

    public bool IsShowing() => isShowing;
    public bool IsAnimPlaying() => isAnimPlaying;

    /// <summary>
    /// Repeating a call with the same value changes nothing.
    /// </summary>
    public void ShowOrHide(bool showOrHide, bool immediate) => isShowing = showOrHide;
}
