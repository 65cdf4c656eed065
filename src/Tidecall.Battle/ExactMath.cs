/*
 * Computes powers from additions, products, quotients and square roots, whose rounding IEEE 754
 * fixes, where a library power may differ in its last bits. Pow settles the special cases, lets
 * Raise work on the magnitude, then restores the sign and inverts for a negative exponent. Raise
 * calculates in Wide, an unevaluated sum of two doubles.
 */
namespace Tidecall.Battle;

/// <summary>Arithmetic that gives the same bits on every machine.</summary>
public static class ExactMath
{
    /// <summary>Towards zero and saturating, except that positive infinity gives the lowest value, as it does on the server.</summary>
    public static int Truncate(double value) => double.IsPositiveInfinity(value) ? int.MinValue : (int)value;

    /// <summary>The power, from products and square roots of twice the precision, rounded once at the end.</summary>
    public static double Pow(int number, double exponent)
    {
        if (exponent == 1)
            return number;
        if (exponent == 0 || number == 1)
            return 1;

        var size = Math.Abs(exponent);
        var whole = Math.Floor(size);
        if (double.IsNaN(exponent) || number < 0 && whole != size)
            return double.NaN;

        // An odd whole exponent keeps the minus: -2 to the 3 is -8, to the 2 it is 4.
        var sign = number < 0 && whole % 2 == 1 ? -1 : 1;
        if (number == -1)
            return sign;
        if (number == 0)
            return exponent > 0 ? 0 : double.PositiveInfinity;

        // The magnitude is at least 2 here, so an infinite exponent can stand as an infinite
        // power. The cast comes before Abs because the lowest int has no positive counterpart.
        var power = double.IsFinite(size) ? Raise(new Wide(Math.Abs((double)number), 0), whole, size - whole) : new Wide(size, 0);
        if (!double.IsFinite(power.High))
            return sign * (exponent > 0 ? double.PositiveInfinity : 0);
        return sign * (exponent > 0 ? power.High : power.Reciprocal());
    }

    private static Wide Raise(Wide number, double whole, double fraction)
    {
        // Squares once per binary digit of the exponent: 13 is 8 + 4 + 1, so the 1st, 4th and 8th
        // powers are multiplied.
        var result = new Wide(1, 0);
        for (var square = number; whole > 0; whole = Math.Floor(whole / 2), square *= square)
        {
            if (whole % 2 == 1)
                result *= square;
        }

        // Does the same for binary places with repeated roots: 0.75 takes the square root and the
        // fourth root.
        for (var root = number.Sqrt(); fraction > 0; root = root.Sqrt())
        {
            fraction *= 2;
            if (fraction < 1)
                continue;
            result *= root;
            fraction -= 1;
        }

        return result;
    }

    /// <summary>A number held as a double and what that double misses of it.</summary>
    private readonly record struct Wide(double High, double Low)
    {
        public static Wide operator *(Wide a, Wide b)
        {
            var product = Product(a.High, b.High);
            return Sum(product.High, product.Low + (a.High * b.Low + a.Low * b.High));
        }

        public Wide Sqrt()
        {
            var root = Math.Sqrt(High);
            var square = Product(root, root);
            // One Newton step: what the rounded root's square misses, divided by twice the root,
            // becomes the low part.
            return Sum(root, (High - square.High - square.Low + Low) / (2 * root));
        }

        public double Reciprocal()
        {
            var guess = 1 / High;
            var one = this * new Wide(guess, 0);
            return guess + guess * (1 - one.High - one.Low);
        }

        private static Wide Sum(double large, double small)
        {
            var sum = large + small;
            // Recovers the rounding error exactly only while the first argument is the larger in
            // magnitude.
            return new Wide(sum, small - (sum - large));
        }

        private static Wide Product(double a, double b)
        {
            var product = a * b;
            var (aHigh, aLow) = Halves(a);
            var (bHigh, bLow) = Halves(b);
            return new Wide(product, aHigh * bHigh - product + aHigh * bLow + aLow * bHigh + aLow * bLow);
        }

        private static Wide Halves(double value)
        {
            // Splits the 53-bit significand so that products of the halves are exact; Product
            // needs that to find its own rounding error.
            var spread = value * ((1 << 27) + 1);
            var high = spread - (spread - value);
            return new Wide(high, value - high);
        }
    }
}
