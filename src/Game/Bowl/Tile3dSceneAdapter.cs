using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>
/// Fits the bowl and the tray into the space between the goals above and the props below. Updates them when the window is resized, and when
/// the banner ad appears or disappears.
/// </summary>
public sealed partial class Tile3dSceneAdapter(Tile3dScene scene) : Component
{
    /// <summary>The width of the pages' canvas in units of the 3D world, at a scale of 1.</summary>
    public const float DesignScreenWidthInUnit = 6.15f;

    // In units of the pages' canvas: the space above and below the scene, the height of the scene, and the positions of bowl and tray in it.
    private const float TopSpace = 408, BottomSpace = 330, BannerHeight = 150, SceneHeight = 1182, BowlY = 88, TrayY = -486;
    /// <summary>Units of the pages' canvas per unit of the 3D world, at a scale of 1.</summary>
    private const float CanvasUnitsPerWorldUnit = 1080 / DesignScreenWidthInUnit;
    /// <summary>Heights in the 3D world of the point of the bowl that is shown at <see cref="BowlY"/>, and of the slots.</summary>
    private const float BowlHeight = 0.55f, SlotHeight = 0.3f;

    private bool mCanShowBanner;

    /// <summary>Raised when bowl and tray have moved on the screen.</summary>
    public event Action? sceneMoveEvent;

    /// <summary>The scale of the scene: 1, or less if the window is too low.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>Returns the rectangle of the tray on the screen.</summary>
    public Rect GetCollectSlotsScreenRect()
    {
        var halfSize = scene.Tray.RealSize / 2;
        var start = Picking.LocalToScreen(scene.Tray, -halfSize);
        var end = Picking.LocalToScreen(scene.Tray, halfSize);
        return new(start, end - start);
    }

    /// <summary>Returns the middle of a slot in the 3D world.</summary>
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
        var canvasSize = Canvas.GetFittedSize(Canvas.SideGamesSize, null);
        var bottomSpace = BottomSpace + (mCanShowBanner ? BannerHeight : 0);
        Scale = Math.Min(1, (canvasSize.Y - TopSpace - bottomSpace) / SceneHeight);
        var middle = (bottomSpace - TopSpace) / 2;
        scene.Tray.Scale = (Scale, Scale);
        scene.Tray.Y = middle + TrayY * Scale;
        scene.BowlShadow.Scale = (Scale, Scale);
        scene.BowlShadow.Y = middle + (BowlY - 150) * Scale;
        foreach (var camera in new[] { scene.BowlCamera, scene.ForegroundCamera })
        {
            camera.ViewHeight = canvasSize.Y / (CanvasUnitsPerWorldUnit * Scale);
            camera.WorldPosition = (0, BowlHeight * camera.Up.Y - (middle + BowlY * Scale) / (CanvasUnitsPerWorldUnit * Scale));
        }
        sceneMoveEvent?.Invoke();
    }
}
