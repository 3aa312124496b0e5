namespace Quillet.Desktop;

/// <summary>Component that starts a coroutine when its node starts.</summary>
internal sealed class CoroutineOnStart(Func<IEnumerator<Wait>> createSteps) : Component
{
    protected override void OnStart() => StartCoroutine(createSteps());
}
