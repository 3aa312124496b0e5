namespace Quillet.Game;

/// <summary>Controls what is in front of all canvases of a scene: the coin balance, the score and the settings button.</summary>
public sealed class TogetherCanvasController : Component
{
    private const float HiddenX = 220, SlideInDuration = 0.5f, SlideOutDuration = 0.3f;

    private Tween? balanceTween;

    public static TogetherCanvasController? Instance => SceneComponents.Find<TogetherCanvasController>();

    /// <summary>The coin balance.</summary>
    public required Node rubyBalanceTrans { get; init; }

    public required Node scoreTrans { get; init; }
    public required Node ButtonSetting { get; init; }

    public void ShowSettingButton() => ButtonSetting.Scale = Vec2.One;
    public void HideSettingButton() => ButtonSetting.Scale = Vec2.Zero;

    /// <summary>Shows the coin balance while the map is visible.</summary>
    private void OnMapAlphaChanged(float alpha) => SetCoinBalanceVisible(isVisible: alpha != 0, atOnce: false);

    public void SetCoinBalanceVisible(bool isVisible, bool atOnce)
    {
        var x = isVisible ? 0 : HiddenX;
        balanceTween?.Kill();
        if (atOnce) rubyBalanceTrans.X = x;
        else balanceTween = rubyBalanceTrans.MoveXTo(x, isVisible ? SlideInDuration : SlideOutDuration);
    }

    public void HideScore() => scoreTrans.X = HiddenX;

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener<float>(GlobalEvents.MapAlphaChange, OnMapAlphaChanged);
        EventDispatcher.AddEventListener<bool, bool>(GlobalEvents.RubyBalanceSet, SetCoinBalanceVisible);
        EventDispatcher.AddEventListener(GlobalEvents.OnHideScoreSlide, HideScore);
    }
}
