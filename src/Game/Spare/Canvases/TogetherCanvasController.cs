namespace Quillet.Game;

/// <summary>Controls what is in front of all canvases of a scene: the coin balance, the score and the settings button.</summary>
public sealed class TogetherCanvasController : Component
{
    private const float HiddenX = 220, SlideInDuration = 0.5f, SlideOutDuration = 0.3f;

    private Tween? slide;

    public static TogetherCanvasController? Instance => SceneComponents.Find<TogetherCanvasController>();

    public required Node rubyBalanceTrans { get; init; }
    public required Node scoreTrans { get; init; }
    public required Node ButtonSetting { get; init; }

    public void ShowSettingButton() => ButtonSetting.Scale = Vec2.One;
    public void HideSettingButton() => ButtonSetting.Scale = Vec2.Zero;

    public void OnMapAlphaChange(float alpha) => OnSetRubyBalance(show: alpha != 0, atOnce: false);

    public void OnSetRubyBalance(bool show, bool atOnce)
    {
        var x = show ? 0 : HiddenX;
        slide?.Kill();
        if (atOnce) rubyBalanceTrans.X = x;
        else slide = rubyBalanceTrans.MoveXTo(x, show ? SlideInDuration : SlideOutDuration);
    }

    public void OnHideScoreSlide() => scoreTrans.X = HiddenX;

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener<float>(GlobalEvents.MapAlphaChange, OnMapAlphaChange);
        EventDispatcher.AddEventListener<bool, bool>(GlobalEvents.RubyBalanceSet, OnSetRubyBalance);
        EventDispatcher.AddEventListener(GlobalEvents.OnHideScoreSlide, OnHideScoreSlide);
    }
}
