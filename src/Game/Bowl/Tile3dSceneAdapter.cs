using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>
/// Fits the bowl and the tray into whatever window there is, between the goals above and the props below, and again when its size or
/// the banner changes.
/// </summary>
public sealed partial class Tile3dSceneAdapter(Tile3dScene scene) : Component
{
    /// <summary>How many units of the world are as wide as the canvas of the pages.</summary>
    public const float DesignScreenWidthInUnit = 6.15f;

    // In units of the pages' canvas: what lies above and below the scene, how high it is, and where in it bowl and tray lie.
    private const float Above = 408, Below = 330, Height = 1182, BowlPlace = 88, TrayPlace = -486, BannerRoom = 150;
    private const float Unit = 1080 / DesignScreenWidthInUnit;
    /// <summary>Of the bowl's middle as it is seen, over the ground.</summary>
    private const float BowlHeight = 0.55f, SlotHeight = 0.3f;

    private bool mCanShowBanner;

    /// <summary>Bowl and tray have moved on the screen.</summary>
    public event Action? sceneMoveEvent;

    /// <summary>How much smaller than designed all is shown.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>The tray as it is seen.</summary>
    public Rect GetCollectSlotsScreenRect()
    {
        var half = scene.Tray.RealSize / 2;
        var (from, to) = (Picking.LocalToScreen(scene.Tray, -half), Picking.LocalToScreen(scene.Tray, half));
        return new(from, to - from);
    }

    /// <summary>The middle of a slot, among the things of the bowl.</summary>
    public Vector3 GetSlotPosition(int slot) => scene.BowlCamera.FromScreen(Picking.LocalToScreen(scene.Slots[slot], (0, -4)), SlotHeight);

    protected override void OnEnable()
    {
        Stage.Screen.Resized += Adapt;
        Adapt();
    }

    protected override void OnStart() => Adapt();
    protected override void OnDisable() => Stage.Screen.Resized -= Adapt;

    protected override void OnUpdate()
    {
        if (mCanShowBanner != AppFacade.Instance.GetAdManager.IsTileBannerAvailable()) Adapt();
    }

    private void Adapt()
    {
        mCanShowBanner = AppFacade.Instance.GetAdManager.IsTileBannerAvailable();
        var room = Canvas.GetFittedSize(Canvas.SideGamesSize, null);
        var below = Below + (mCanShowBanner ? BannerRoom : 0);
        Scale = Math.Min(1, (room.Y - Above - below) / Height);
        var middle = (below - Above) / 2;
        scene.Tray.Scale = (Scale, Scale);
        scene.Tray.Y = middle + TrayPlace * Scale;
        scene.BowlShadow.Scale = (Scale, Scale);
        scene.BowlShadow.Y = middle + (BowlPlace - 150) * Scale;
        foreach (var camera in new[] { scene.BowlCamera, scene.HandCamera })
        {
            camera.ViewHeight = room.Y / (Unit * Scale);
            camera.WorldPosition = (0, BowlHeight * camera.Up.Y - (middle + BowlPlace * Scale) / (Unit * Scale));
        }
        sceneMoveEvent?.Invoke();
    }
}
