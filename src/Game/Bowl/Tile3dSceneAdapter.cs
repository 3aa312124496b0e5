using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>
/// Fits the bowl and the tray into the space between the goals above and the buttons below. Updates them when the window is resized, and when
/// the banner ad appears or disappears.
/// </summary>
public sealed partial class Tile3dSceneAdapter(Tile3dScene scene) : Component
{
    /// <summary>The width of the pages' canvas in units of the 3D world, at a scale of 1.</summary>
    public const float DesignScreenWidthInUnit = 6.15f;

    // Sizes and positions in units of the pages' canvas. Positions are measured from the middle of the scene.
    private const float TopSpace = 408, BottomSpace = 330, BannerHeight = 150;
    private const float SceneHeight = 1182, BowlY = 88, BowlShadowY = BowlY - 150, TrayY = -486;

    /// <summary>Units of the pages' canvas per unit of the 3D world, at a scale of 1.</summary>
    private const float CanvasUnitsPerWorldUnit = 1080 / DesignScreenWidthInUnit;

    /// <summary>The height in the 3D world that is shown at <see cref="BowlY"/>.</summary>
    private const float BowlHeight = 0.55f;

    /// <summary>The height of the slots in the 3D world.</summary>
    private const float SlotHeight = 0.3f;

    private bool hasBanner;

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
    public Vector3 GetSlotPosition(int slot)
    {
        var screenPosition = Picking.LocalToScreen(scene.Slots[slot], (0, -4));
        return scene.BowlCamera.FromScreen(screenPosition, SlotHeight);
    }

    protected override void OnEnable()
    {
        Stage.Screen.Resized += UpdateLayout;
        UpdateLayout();
    }

    protected override void OnStart() => UpdateLayout();
    protected override void OnDisable() => Stage.Screen.Resized -= UpdateLayout;

    protected override void OnUpdate()
    {
        if (hasBanner != AppFacade.Instance.GetAdManager.IsTileBannerAvailable()) UpdateLayout();
    }

    private void UpdateLayout()
    {
        hasBanner = AppFacade.Instance.GetAdManager.IsTileBannerAvailable();
        var canvasSize = Canvas.GetFittedSize(Canvas.SideGamesSize, null);
        var bottomSpace = BottomSpace + (hasBanner ? BannerHeight : 0);
        Scale = Math.Min(1, (canvasSize.Y - TopSpace - bottomSpace) / SceneHeight);
        // The middle of the scene, from the middle of the canvas.
        var middle = (bottomSpace - TopSpace) / 2;
        scene.Tray.Scale = (Scale, Scale);
        scene.Tray.Y = middle + TrayY * Scale;
        scene.BowlShadow.Scale = (Scale, Scale);
        scene.BowlShadow.Y = middle + BowlShadowY * Scale;
        var unitsPerWorldUnit = CanvasUnitsPerWorldUnit * Scale;
        foreach (var camera in new[] { scene.BowlCamera, scene.ForegroundCamera })
        {
            camera.ViewHeight = canvasSize.Y / unitsPerWorldUnit;
            camera.WorldPosition = (0, BowlHeight * camera.Up.Y - (middle + BowlY * Scale) / unitsPerWorldUnit);
        }
        sceneMoveEvent?.Invoke();
    }
}
