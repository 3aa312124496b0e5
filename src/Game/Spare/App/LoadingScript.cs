using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A curtain on which flowers open, one after the other, until the next scene stands.</summary>
public sealed class LoadingScript : SceneCover
{
    private const int Flowers = 24, InGroup = 8;
    private const float CoverTime = 0.7f, CloseTime = 0.2f, BetweenFlowers = 0.07f, BetweenGroups = 0.25f;
    /// <summary>Spreads any number of flowers evenly.</summary>
    private const float Golden = 0.618f;

    private static readonly Color[] tints = [Color.White, "#ffd9a0", "#d3c2ff"];

    private Node? curtain;
    private bool loadFinished;

    /// <summary>Whether the curtain is up. Neither the pointer nor the back key gets through it.</summary>
    public bool GetRayCastEnable() => curtain.Exists();
    /// <summary>Whether it goes already.</summary>
    public bool GetFinishProgress() => GetRayCastEnable() && loadFinished;

    public void StartAni(string sceneName)
    {
        if (GetRayCastEnable()) return;
        loadFinished = false;
        var mask = new Panel("Mask") { Anchor = Fill, Color = "#fff3e9", Alpha = 0 };
        var text = new Caption("LOADING", Theme.Heading, Theme.Coral) { Alpha = 0 };
        var flowers = Enumerable.Range(0, Flowers)
            .Select(static i => new LoadingFlowerObject(tints[i / InGroup]) { Anchor = At(i * Golden % 1, (i + 0.5f) / Flowers) }).ToArray();
        curtain = Node.Add(new Node("Flowers")
        {
            Anchor = Fill, Touchable = true,
            Children = [mask, .. flowers, text],
            Components = [new InterceptKeyEvent()],
        });
        mask.FadeTo(1, 0.5f);
        text.FadeTo(1, 0.2f).Delay(0.5f);
        StartCoroutine(Bloom(flowers));
        After(CoverTime, () => AppFacade.Instance.GetSceneLoadManager.LoadScene(sceneName));
    }

    public void FinishAni()
    {
        if (curtain.OrNull() is not { } up || loadFinished) return;
        loadFinished = true;
        up.FadeTo(0, CloseTime).Then(up.Destroy);
    }

    protected override void Uncover() => FinishAni();

    private IEnumerator<Wait> Bloom(LoadingFlowerObject[] flowers)
    {
        for (var i = 0; i < flowers.Length && !loadFinished; i++)
        {
            flowers[i].ShowAnimate();
            yield return Wait.Seconds((i + 1) % InGroup == 0 ? BetweenGroups : BetweenFlowers);
        }
    }
}

/// <summary>A flower that turns as it opens, and then lights up.</summary>
public sealed class LoadingFlowerObject : Panel
{
    private const float FadeTime = 0.35f, LightTime = 0.3f;

    private readonly Panel light = new() { Picture = "ui/glow", Size = (300, 300), IsAdditive = true, Alpha = 0 };

    public LoadingFlowerObject(Color tint)
    {
        (Picture, Size, Color, Scale, Rotation, Alpha) = ("ui/icon-flower", (260, 260), tint, Vec2.Half, 60, 0);
        Add(light);
    }

    public void ShowAnimate()
    {
        this.ScaleTo(1, FadeTime + LightTime);
        this.RotateTo(0, FadeTime + LightTime);
        this.FadeTo(1, FadeTime).Then(() => light.FadeTo(0.25f, LightTime));
    }
}
