namespace Quillet.Game;

/// <summary>Shows the landscape behind a level. A new picture fades in over the old one.</summary>
public sealed class BackgroundChanger : Component
{
    private const float FadeDuration = 1;

    private readonly CrossFade landscape = new();

    /// <summary>The effect in front of the picture, such as falling snow; null if there is none.</summary>
    private Node? effect;

    /// <summary>The address of the picture that is shown or being loaded.</summary>
    private string? currentUrl;

    private bool isListening;

    private static ResourceManager Resources => AppFacade.Instance.GetResourceManager;

    public static Node Create()
    {
        var changer = new BackgroundChanger();
        return new Node("Background") { Anchor = Anchor.Fill, Children = [.. changer.landscape.Layers], Components = [changer] };
    }

    /// <summary>Shows the picture for the current scene and level. Called at the start of each level.</summary>
    public void RestartBG()
    {
        if (PlayMode.Current is { IsLevelOpen: true } mode) mode.ShowLandscape(this);
        else ShowNewestSubWorld();
        if (isListening) return;
        isListening = true;
        EventDispatcher.AddEventListener<string>(GlobalEvents.BackgroundChanged, Show);
    }

    /// <summary>Shows the picture of the newest sub-world that the player has unlocked.</summary>
    public void ShowNewestSubWorld() => Show(GetSubWorldPicture(Data.LevelData.UnlockedWorld, Data.LevelData.UnlockedSubWorld));

    public void ShowCurrentLevel() => Show(GetCurrentLevelPicture());

    /// <summary>Loads the picture with this name, and then shows it.</summary>
    public void Show(string name)
    {
        if (Data.ListBackgroundData is { } backgrounds) Load(backgrounds.GetUrlByBackgroundName(name));
    }

    /// <summary>
    /// Loads the next level's picture while the win dialog is open. In <see cref="LevelData"/>, the next level is already the current one.
    /// </summary>
    public void PreloadNextLevel()
    {
        if (Data.ListBackgroundData is not { } backgrounds) return;
        Resources.PreloadPicture(backgrounds.GetUrlByBackgroundName(GetCurrentLevelPicture()));
    }

    /// <summary>Shows the picture of a postcard. If there is no address for the picture, the game's own copy is used.</summary>
    public void OnGoldPigBackgroundChanged(string name)
    {
        if (Data.ListBackgroundData is not { } backgrounds) return;
        var url = backgrounds.GetUrlByBackgroundName(name);
        if (url != "") Load(url);
        else if (Resources.LoadLocalAsset<Picture>($"{Const.BackgroundFolder}/{name}", name) is { } picture)
        {
            currentUrl = url;
            OnPictureLoaded(url, picture);
        }
    }

    /// <summary>Shows the picture of a map that fits on one screen, such as the Halloween map.</summary>
    public void ShowMapPicture(string picture)
    {
        if (currentUrl == picture) return;
        currentUrl = picture;
        Node.Add(new MapGround(picture));
    }

    protected override void OnStart() => RestartBG();

    private void OnPictureLoaded(string url, Picture picture)
    {
        // Another picture may have been requested while this one was loading.
        if (url != currentUrl || !this.Exists()) return;
        landscape.Show(picture, FadeDuration);
        ShowEffect(url);
    }

    /// <summary>
    /// Returns the name of the current level's picture. In the first sub-world each level has its own; in the others, all levels share one.
    /// </summary>
    private static string GetCurrentLevelPicture()
    {
        var level = Data.LevelData;
        var subWorldPicture = GetSubWorldPicture(level.CurrentWorld, level.CurrentSubWorld);
        var isFirstSubWorld = level is { CurrentWorld: 0, CurrentSubWorld: 0 };
        return isFirstSubWorld ? $"{subWorldPicture}_{level.CurrentLevel + 1}" : subWorldPicture;
    }

    /// <summary>
    /// Returns the name of a sub-world's picture. After the player has won the last level, <paramref name="world"/> is past the end of the map.
    /// </summary>
    private static string GetSubWorldPicture(int world, int subWorld)
    {
        var location = Data.MapData?.GetWorld(world)?.GetWorldResPos(world, subWorld) ?? new(world, subWorld);
        return location.PictureName;
    }

    private void Load(string url)
    {
        if (url == currentUrl) return;
        currentUrl = url;
        Resources.LoadTexture(url, OnPictureLoaded);
    }

    private void ShowEffect(string url)
    {
        var oldEffect = effect;
        effect = null;
        // Keep the old effect until the new picture has covered it.
        oldEffect?.After(FadeDuration, oldEffect.Destroy);
        var name = Data.ListBackgroundData?.GetNameByBackgroundUrl(url);
        if (name is null) return;
        var newEffect = Landscape.CreateEffect(name);
        if (newEffect is null) return;
        effect = Node.Add(newEffect);
        if (oldEffect?.Get<Landscape>() is { } oldLandscape) newEffect.Get<Landscape>()?.FadeInFrom(oldLandscape, FadeDuration);
    }
}
