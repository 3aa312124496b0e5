namespace Quillet.Game;

/// <summary>
/// Shows the landscape of the sub-world in view, full screen. A new one fades in over the old one; some have an effect in
/// front of them.
/// </summary>
public class BackgroundChanger : Component
{
    private const float FadeTime = 1;

    private Panel? currentGroup;
    private Node? particle;
    private string? currentUrl;
    private bool listening;

    // Two layers take turns.
    public required Panel canvasGroupOne { get; init; }
    public required Panel canvasGroupTwo { get; init; }

    public static Node Make()
    {
        var (one, two) = (Layer("One"), Layer("Two"));
        return new Node("Background")
        {
            Anchor = Anchor.Fill, Children = [one, two],
            Components = [new BackgroundChanger { canvasGroupOne = one, canvasGroupTwo = two }],
        };

        static Panel Layer(string name) => new LandPicture(name) { Active = false };
    }

    /// <summary>Shows what belongs to the scene and, in it, to the level.</summary>
    public virtual void RestartBG()
    {
        if (PlayMode.Current is { IsPlayed: true } mode) mode.ShowLandscape(this);
        else ShowNewestLand();
        if (listening) return;
        listening = true;
        EventDispatcher.AddEventListener<string>(GlobalEvents.BackgroundChanged, OnBackgroundChanged);
    }

    /// <summary>Where the player has come to.</summary>
    public void ShowNewestLand() => OnBackgroundChanged(OfSubWorld(Data.LevelData.UnlockedWorld, Data.LevelData.UnlockedSubWorld));
    /// <summary>Where the classic level in play lies.</summary>
    public void ShowLandOfLevel() => OnBackgroundChanged(OfLevel());

    /// <summary>Reads the picture of the level that comes next.</summary>
    public void ReadAhead()
    {
        var name = OfLevel();
        if (Data.ListBackgroundData is { } list) AppFacade.Instance.GetResourceManager.ReadAhead(list.GetUrlByBackgroundName(name));
    }

    public virtual void OnBackgroundChanged(string name)
    {
        if (Data.ListBackgroundData is { } list) Load(list.GetUrlByBackgroundName(name));
    }

    /// <summary>Postcards that the list doesn't know are shipped with the game.</summary>
    public void OnGoldPigBackgroundChanged(string name)
    {
        if (Data.ListBackgroundData is not { } list) return;
        var url = list.GetUrlByBackgroundName(name);
        if (url != "") Load(url);
        else if (AppFacade.Instance.GetResourceManager.LoadLocalAsset<Picture>($"{Const.BackgroundFolder}/{name}", name) is { } picture)
            OnTextureLoaded(currentUrl = url, picture);
    }

    /// <summary>That of a map which fills one screen.</summary>
    public void ShowScreenLand(string picture)
    {
        if (currentUrl == picture) return;
        currentUrl = picture;
        Node.Add(new ScreenLand(picture));
    }

    public virtual void OnTextureLoaded(string url, Picture texture)
    {
        // Meanwhile another one may have been asked for.
        if (url != currentUrl || !this.Exists()) return;
        var target = currentGroup == canvasGroupOne ? canvasGroupTwo : canvasGroupOne;
        var other = target == canvasGroupOne ? canvasGroupTwo : canvasGroupOne;
        target.KillTweens();
        other.KillTweens();
        (target.Picture, target.Active) = (texture, true);
        target.ToFront();
        // Behind the first one there is nothing that it could fade in over.
        if (currentGroup is null) target.Alpha = 1;
        else
        {
            target.Alpha = 0;
            target.FadeTo(1, FadeTime).Then(() => (other.Active, other.Picture) = (false, null));
        }
        currentGroup = target;
        ShowEffect(url);
    }

    protected override void OnStart() => RestartBG();

    /// <summary>The very first sub-world has a picture for each level.</summary>
    private static string OfLevel()
    {
        var level = Data.LevelData;
        var land = OfSubWorld(level.CurrentWorld, level.CurrentSubWorld);
        return level is { CurrentWorld: 0, CurrentSubWorld: 0 } ? $"{land}_{level.CurrentLevel + 1}" : land;
    }

    /// <summary>Whoever has won everything stands past the last world and sees that one.</summary>
    private static string OfSubWorld(int world, int subWorld)
    {
        var place = Data.MapData?.GetWorld(world)?.GetWorldResPos(world, subWorld) ?? new(world, subWorld);
        return place.Picture;
    }

    private void Load(string url)
    {
        if (url == currentUrl) return;
        currentUrl = url;
        AppFacade.Instance.GetResourceManager.LoadTexture(url, OnTextureLoaded);
    }

    private void ShowEffect(string url)
    {
        // The new picture fades in over it.
        var before = particle;
        before?.After(FadeTime, before.Destroy);
        particle = null;
        if (Data.ListBackgroundData?.GetNameByBackgroundUrl(url) is not { } name || Landscape.Life(name) is not { } life) return;
        particle = Node.Add(life);
        if (before?.Get<Landscape>() is { } old) particle.Get<Landscape>()?.Follow(old, FadeTime);
    }
}
