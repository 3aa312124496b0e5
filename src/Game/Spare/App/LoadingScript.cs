using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A loading screen on which flowers open one after the other until the next scene is loaded.</summary>
public sealed class LoadingScript : SceneCover
{
    private const int FlowerCount = 24, FlowersPerGroup = 8;
    private const float LoadDelay = 0.7f, FadeOutDuration = 0.2f, FlowerInterval = 0.07f, GroupInterval = 0.25f;

    /// <summary>Multiples of the golden ratio, without their integer part, are evenly distributed between 0 and 1.</summary>
    private const float GoldenRatio = 0.618f;

    private static readonly Color[] tints = [Color.White, "#ffd9a0", "#d3c2ff"];

    private Node? screen;
    private bool loadFinished;

    /// <summary>Whether the loading screen is visible. It blocks the pointer and the back key.</summary>
    public bool GetRayCastEnable() => screen.Exists();

    /// <summary>Whether the loading screen is fading out.</summary>
    public bool GetFinishProgress() => GetRayCastEnable() && loadFinished;

    public void StartAni(string sceneName)
    {
        if (GetRayCastEnable()) return;
        loadFinished = false;
        var mask = new Panel("Mask") { Anchor = Fill, Color = "#fff3e9", Alpha = 0 };
        var text = new Caption("LOADING", Theme.Heading, Theme.Coral) { Alpha = 0 };
        var flowers = Enumerable.Range(0, FlowerCount)
            .Select(static i => new LoadingFlowerObject(tints[i / FlowersPerGroup]) { Anchor = At(i * GoldenRatio % 1, (i + 0.5f) / FlowerCount) }).ToArray();
        screen = Node.Add(new Node("Flowers")
        {
            Anchor = Fill, Touchable = true,
            Children = [mask, .. flowers, text],
            Components = [new InterceptKeyEvent()],
        });
        mask.FadeTo(1, 0.5f);
        text.FadeTo(1, 0.2f).Delay(0.5f);
        StartCoroutine(OpenFlowers(flowers));
        After(LoadDelay, () => AppFacade.Instance.GetSceneLoadManager.LoadScene(sceneName));
    }

    public void FinishAni()
    {
        if (screen.OrNull() is not { } visibleScreen || loadFinished) return;
        loadFinished = true;
        visibleScreen.FadeTo(0, FadeOutDuration).Then(visibleScreen.Destroy);
    }

    protected override void Uncover() => FinishAni();

    private IEnumerator<Wait> OpenFlowers(LoadingFlowerObject[] flowers)
    {
        for (var i = 0; i < flowers.Length && !loadFinished; i++)
        {
            flowers[i].ShowAnimate();
            yield return Wait.Seconds((i + 1) % FlowersPerGroup == 0 ? GroupInterval : FlowerInterval);
        }
    }
}

/// <summary>A flower that rotates while it opens, and then lights up.</summary>
public sealed class LoadingFlowerObject : Panel
{
    private const float FadeDuration = 0.35f, LightDuration = 0.3f;

    private readonly Panel light = new() { Picture = "ui/glow", Size = (300, 300), IsAdditive = true, Alpha = 0 };

    public LoadingFlowerObject(Color tint)
    {
        Picture = "ui/icon-flower";
        Size = (260, 260);
        Color = tint;
        Scale = Vec2.Half;
        Rotation = 60;
        Alpha = 0;
        Add(light);
    }

    public void ShowAnimate()
    {
        this.ScaleTo(1, FadeDuration + LightDuration);
        this.RotateTo(0, FadeDuration + LightDuration);
        this.FadeTo(1, FadeDuration).Then(() => light.FadeTo(0.25f, LightDuration));
    }
}
