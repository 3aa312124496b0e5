using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>Fits the bowl and the tray into the space between the goals at the top and the buttons at the bottom of the page.</summary>
public sealed partial class Tile3dSceneAdapter(Tile3dScene scene) : Component
{
    /// <summary>The width of the page, in units of the 3D world, if <see cref="Scale"/> is 1.</summary>
    private const float PageWidthInWorld = 6.15f;

    // Sizes and positions on the page. Positions are relative to the middle of the game's scene.
    private const float TopSpace = 408, BottomSpace = 330, BannerHeight = 150;
    private const float SceneHeight = 1182, BowlY = 88, BowlShadowY = BowlY - 150, TrayY = -486;

    /// <summary>How many units of the page are as long as one unit of the 3D world, if <see cref="Scale"/> is 1.</summary>
    private const float PageUnitsPerWorldUnit = 1080 / PageWidthInWorld;

    /// <summary>The height of the bowl's middle in the 3D world. The page shows this point at <see cref="BowlY"/>.</summary>
    private const float BowlHeight = 0.55f;

    /// <summary>The height of the tray's slots in the 3D world.</summary>
    private const float SlotHeight = 0.3f;

    /// <summary>Whether the current layout leaves space for an ad banner at the bottom of the page.</summary>
    private bool hasBanner;

    /// <summary>Called when the bowl and the tray have moved on the screen.</summary>
    public event Action? sceneMoveEvent;

    /// <summary>The scale of the bowl and the tray. It is 1, or less if the window isn't high enough.</summary>
    public float Scale { get; private set; } = 1;

    private static bool IsBannerAvailable => AppFacade.Instance.GetAdManager.IsTileBannerAvailable();

    /// <summary>Returns the area of the tray on the screen.</summary>
    public Rect GetCollectSlotsScreenRect()
    {
        var halfSize = scene.Tray.RealSize / 2;
        var start = Picking.LocalToScreen(scene.Tray, -halfSize);
        var end = Picking.LocalToScreen(scene.Tray, halfSize);
        return new(start, end - start);
    }

    /// <summary>Returns the position of a slot of the tray in the 3D world.</summary>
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
        if (hasBanner != IsBannerAvailable) UpdateLayout();
    }

    private void UpdateLayout()
    {
        hasBanner = IsBannerAvailable;
        var pageSize = Canvas.GetFittedSize(Canvas.SideGamesSize, null);
        var bottomSpace = BottomSpace + (hasBanner ? BannerHeight : 0);
        var freeHeight = pageSize.Y - TopSpace - bottomSpace;
        Scale = Math.Min(1, freeHeight / SceneHeight);
        // The middle of the free space, relative to the middle of the page.
        var middle = (bottomSpace - TopSpace) / 2;
        scene.Tray.Scale = (Scale, Scale);
        scene.Tray.Y = middle + TrayY * Scale;
        scene.BowlShadow.Scale = (Scale, Scale);
        scene.BowlShadow.Y = middle + BowlShadowY * Scale;
        PlaceCameras(pageSize.Y, middle + BowlY * Scale);
        sceneMoveEvent?.Invoke();
    }

    /// <summary>Lets both cameras show the middle of the bowl at this height of the page.</summary>
    private void PlaceCameras(float pageHeight, float bowlY)
    {
        var worldUnitOnPage = PageUnitsPerWorldUnit * Scale;
        var bowlYInWorld = bowlY / worldUnitOnPage;
        foreach (var camera in new[] { scene.BowlCamera, scene.ForegroundCamera })
        {
            camera.ViewHeight = pageHeight / worldUnitOnPage;
            // The camera's position is the point that it shows in the middle of the page.
            var bowlHeightInView = BowlHeight * camera.Up.Y;
            camera.WorldPosition = (0, bowlHeightInView - bowlYInWorld);
        }
    }
}
