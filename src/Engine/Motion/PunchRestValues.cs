namespace Quillet.Engine;

/// <summary>
/// The position, scale and rotation to which a node returns after a punch animation. If a punch starts while another is still playing, the node must
/// return to its state before the first punch.
/// </summary>
internal sealed class PunchRestValues
{
    public RestValue<Vec2> Position, Scale;
    public RestValue<float> Rotation;

    internal struct RestValue<T> where T : IEquatable<T>
    {
        private T rest;

        /// <summary>The latest value that a punch has set.</summary>
        private T lastShown;

        /// <summary>Returns the rest value for a punch that starts now.</summary>
        public T GetRest(T current)
        {
            // The node still has the value that an earlier punch has set, so the rest value of that punch remains valid.
            if (current.Equals(lastShown)) return rest;
            rest = current;
            return current;
        }

        /// <summary>Records a value that a punch is about to set, and returns it.</summary>
        public T Record(T value)
        {
            lastShown = value;
            return value;
        }
    }
}
