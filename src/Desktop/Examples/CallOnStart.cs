namespace Quillet.Desktop;

/// <summary>Component that calls an action when its node starts.</summary>
internal sealed class CallOnStart(Action call) : Component
{
    protected override void OnStart() => call();
}
