namespace Quillet.Game;

/// <summary>Fades to black before another scene is loaded, and fades in when the scene is ready.</summary>
public sealed class ScreenFader : SceneCover
{
    private const float FadeDuration = 0.37f;

    private readonly Panel blackPanel = new("Dark") { Anchor = Anchor.Fill, Color = "#000000", Alpha = 0, Touchable = true, Active = false };

    public static ScreenFader? Instance => SceneComponents.Find<ScreenFader>();

    /// <summary>Fades to black.</summary>
    public void FadeOut(Action? onCompleted = null)
    {
        blackPanel.Active = true;
        Fade(1, onCompleted);
    }

    /// <summary>Fades from black to the scene.</summary>
    public void FadeIn(Action? onCompleted = null) => Fade(0, () =>
    {
        blackPanel.Active = false;
        onCompleted?.Invoke();
    });

    public void GotoScene(string sceneName) => FadeOut(() => AppFacade.Instance.GetSceneLoadManager.LoadScene(sceneName));

    protected override void OnCreate() => Node.Add(blackPanel);

    protected override void Uncover()
    {
        if (blackPanel.Active) FadeIn();
    }

    private void Fade(float alpha, Action? onCompleted)
    {
        blackPanel.KillTweens();
        blackPanel.FadeTo(alpha, FadeDuration).Then(() => onCompleted?.Invoke());
    }
}
