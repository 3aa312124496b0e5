using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows a hint's lowered price and how long it holds. Switched on when a sale runs, it goes by itself when that ends.</summary>
public sealed class HintHalfComp : Component
{
    private readonly HintBase _hintBase;
    private long seconds;

    public HintHalfComp(HintBase hint)
    {
        _hintBase = hint;
        Enabled = false;
        hintHalfObject = HintBase.CreatePricePlate(Theme.Coral.Dark, out var price);
        (hintHalfObject.Name, hintHalfObject.Active) = ("HintHalf", false);
        coinCost = price;
        hintHalfTime = hintHalfObject.Add(new Caption("", 24, Theme.Coral) { Anchor = Bottom, Y = -16 });
    }

    public Node hintHalfObject { get; }
    public Label coinCost { get; }
    public Label hintHalfTime { get; }

    public void ShowHintHalf()
    {
        coinCost.SetNumber(_hintBase.Stock.Price, "N0");
        hintHalfObject.Active = true;
    }

    public void HideHintHalf() => Enabled = false;

    protected override void OnEnable()
    {
        seconds = -1;
        OnUpdate();
    }

    protected override void OnDisable() => hintHalfObject.Active = false;

    protected override void OnUpdate()
    {
        var left = _hintBase.CheckHintHalf();
        if (left <= TimeSpan.Zero) _hintBase.CheckRemainCount();
        else if ((long)left.TotalSeconds != seconds) SetHintTime(seconds = (long)left.TotalSeconds);
    }

    /// <summary>The next sale may take off more or less.</summary>
    private void SetHintTime(long left)
    {
        ShowHintHalf();
        hintHalfTime.Text = $"{new CountDownTime((int)left)}";
    }
}
