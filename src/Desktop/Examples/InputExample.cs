using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>Shows nodes that handle pointer events: they grow when the pointer is over them, and can be dragged.</summary>
internal static class InputExample
{
    public static Node Create() => new Node
    {
        Children = [
            new Coin { X = -120 },
            new Coin { X = 120 },
            new Caption("Drag the coins", Heading, Blue) { Y = 220 },
        ],
    };

    private sealed class Coin : Panel, IPointerTarget, IDragTarget
    {
        /// <summary>The coin's position relative to the pointer during a drag.</summary>
        private Vec2 dragOffset;

        public Coin()
        {
            Touchable = true;
            Picture = "ui/icon-coin";
            Size = (160, 160);
        }

        /// <summary>Only points within the circle belong to the coin, not the corners of its rectangle.</summary>
        protected override bool ContainsPoint(Vec2 point, Vec2 size) => point.Length < size.X / 2;

        void IPointerTarget.OnEnter() => this.ScaleTo(1.1f, 0.15f);
        void IPointerTarget.OnExit() => this.ScaleTo(1, 0.15f);

        bool IDragTarget.WantsDrag(Vec2 direction) => true;

        void IDragTarget.OnDragStart(Vec2 screenPosition)
        {
            MoveToFront();
            dragOffset = Position - Picking.ScreenToLocal(Parent!, screenPosition);
        }

        void IDragTarget.OnDrag(Vec2 screenPosition) => Position = dragOffset + Picking.ScreenToLocal(Parent!, screenPosition);
    }
}
