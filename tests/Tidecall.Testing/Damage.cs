namespace Tidecall.Testing;

/// <summary>What a failing disk does to a file: one byte is another, or one block is that of another place.</summary>
public static class Damage
{
    private const int Block = 512;

    public static byte[] Do(ReadOnlySpan<byte> file, Random dice)
    {
        var damaged = file.ToArray();
        while (file.SequenceEqual(damaged))
        {
            if (dice.Next(2) == 0)
                damaged[dice.Next(file.Length)] = (byte)dice.Next(' ', '~');
            else
                file.Slice(dice.Next(file.Length - Block), Block).CopyTo(damaged.AsSpan(dice.Next(file.Length - Block)));
        }

        return damaged;
    }
}
