/*
 * Builds the indicator inactive, attaches it to the node on creation, and then only switches its
 * active state. Calls aren't counted, so one HideLoading ends several ShowLoading calls.
 */
namespace Quillet.Game;

/// <summary>A small loading indicator that doesn't block the player's input.</summary>
public sealed class Loading : Component
{
    private readonly Panel indicator =
        new("Busy") { Picture = "ui/disc-white", Size = (150, 150), Scale = (0.6f, 0.6f), Active = false, Children = [WaitDialog.CreateSpinner()] };

    public static Loading? Instance => SceneComponents.Find<Loading>();

    public void ShowLoading() => indicator.Active = true;
    public void HideLoading() => indicator.Active = false;

    protected override void OnCreate() => Node.Add(indicator);
}
