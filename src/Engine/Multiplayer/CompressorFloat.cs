namespace Knockabout.Engine.Multiplayer;

/// <summary>Gives a number within bounds only as many bits as it needs. What lies beyond travels as the bound.</summary>
/// <param name="precision">What comes out is a multiple of this above the least.</param>
public sealed class CompressorFloat(float minValue, float maxValue, float precision)
{
    readonly int bits = int.Log2((int)((maxValue - minValue) / precision + 0.5f)) + 1;

    public void Write(BitPacker packer, float value) => packer.Write(bits, (uint)((Math.Clamp(value, minValue, maxValue) - minValue) / precision + 0.5f));

    public float Read(BitPacker packer) => Math.Min(minValue + packer.Read(bits) * precision, maxValue);
}
