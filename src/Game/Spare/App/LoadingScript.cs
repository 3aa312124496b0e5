using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A loading screen on which flowers open one after the other until the next scene is loaded.</summary>
public sealed class LoadingScript : SceneCover
{
    private const int FlowerCount = 24, FlowersPerGroup = 8;
    private const float LoadDelay = 0.7f, FadeOutDuration = 0.2f, FlowerInterval = 0.07f, GroupInterval = 0.25f;

    /// <summary>Multiples of the golden ratio, without their integer part, are evenly distributed between 0 and 1.</summary>
    private const float GoldenRatio = 0.618f;

    /// <summary>The colours of the flowers, one for each group.</summary>
    private static readonly Color[] GroupColors = [Color.White, "#ffd9a0", "#d3c2ff"];

    private Node? screen;
    private bool isFadingOut;

    /// <summary>Whether the loading screen is visible. It blocks the pointer and the back key.</summary>
    public bool IsVisible => screen.Exists();

    /// <summary>Shows the loading screen, and then loads a scene. Does nothing if the loading screen is already visible.</summary>
    public void LoadScene(string sceneName)
    {
        if (IsVisible) return;
        isFadingOut = false;
        var background = new Panel("Mask") { Anchor = Fill, Color = "#fff3e9", Alpha = 0 };
        var caption = new Caption("LOADING", Theme.Heading, Theme.Coral) { Alpha = 0 };
        var flowers = Enumerable.Range(0, FlowerCount).Select(CreateFlower).ToArray();
        screen = Node.Add(new Node("Flowers")
        {
            Anchor = Fill, Touchable = true,
            Children = [background, .. flowers, caption],
            Components = [new InterceptKeyEvent()],
        });
        background.FadeTo(1, 0.5f);
        caption.FadeTo(1, 0.2f).Delay(0.5f);
        StartCoroutine(OpenFlowers(flowers));
        After(LoadDelay, () => AppFacade.Instance.GetSceneLoadManager.LoadScene(sceneName));
    }

    protected override void Uncover()
    {
        if (screen.OrNull() is not { } visibleScreen || isFadingOut) return;
        isFadingOut = true;
        visibleScreen.FadeTo(0, FadeOutDuration).Then(visibleScreen.Destroy);
    }

    private static LoadingFlowerObject CreateFlower(int index)
    {
        var x = index * GoldenRatio % 1;
        var y = (index + 0.5f) / FlowerCount;
        return new(GroupColors[index / FlowersPerGroup]) { Anchor = At(x, y) };
    }

    private IEnumerator<Wait> OpenFlowers(LoadingFlowerObject[] flowers)
    {
        for (var i = 0; i < flowers.Length && !isFadingOut; i++)
        {
            flowers[i].Open();
            var isEndOfGroup = (i + 1) % FlowersPerGroup == 0;
            yield return Wait.Seconds(isEndOfGroup ? GroupInterval : FlowerInterval);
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

    public void Open()
    {
        this.ScaleTo(1, FadeDuration + LightDuration);
        this.RotateTo(0, FadeDuration + LightDuration);
        this.FadeTo(1, FadeDuration).Then(() => light.FadeTo(0.25f, LightDuration));
    }
}
