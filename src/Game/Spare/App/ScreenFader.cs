namespace Quillet.Game;

/// <summary>Fades to black before another scene is loaded, and fades in when the scene is ready.</summary>
public sealed class ScreenFader : SceneCover
{
    public const float DURATION = 0.37f;

    private readonly Panel dark = new("Dark") { Anchor = Anchor.Fill, Color = "#000000", Alpha = 0, Touchable = true, Active = false };

    public static ScreenFader? Instance => SceneComponents.Find<ScreenFader>();

    public void FadeOut(Action? callback = null)
    {
        dark.Active = true;
        Fade(1, callback);
    }

    public void FadeIn(Action? callback = null) => Fade(0, () =>
    {
        dark.Active = false;
        callback?.Invoke();
    });

    public void GotoScene(string sceneName) => FadeOut(() => AppFacade.Instance.GetSceneLoadManager.LoadScene(sceneName));

    protected override void OnCreate() => Node.Add(dark);

    protected override void Uncover()
    {
        if (dark.Active) FadeIn();
    }

    private void Fade(float alpha, Action? callback)
    {
        dark.KillTweens();
        dark.FadeTo(alpha, DURATION).Then(() => callback?.Invoke());
    }
}
