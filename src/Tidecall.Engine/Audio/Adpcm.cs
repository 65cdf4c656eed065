namespace Tidecall.Engine;

/// <summary>
/// Packs sound into blocks of 32 samples: a byte that names a predictor and a step, then four bits for what each sample differs from
/// its prediction. A value of this type is the state of one reader, which must take the samples in order from the first.
/// </summary>
public struct Adpcm
{
    private const int BlockSamples = 32, BlockBytes = 1 + BlockSamples / 2, StepCount = 64;

    /// <summary>Weights of the last two samples: for noise, for bright and for darker tones.</summary>
    private static readonly Vector2[] Predictors = [new(0, 0), new(0.9375f, 0), new(1.53125f, -0.859375f), new(1.90625f, -0.9375f)];

    private static readonly float[] Steps = [.. Enumerable.Range(0, StepCount).Select(i => MathF.Pow(2, (i - StepCount - 7) / 4f))];

    private float last, beforeLast;

    /// <summary>How many samples can be read from it.</summary>
    public static long CapacityOf(byte[] data) => (long)(data.Length / BlockBytes) * BlockSamples;

    public static byte[] Encode(ReadOnlySpan<float> samples)
    {
        var data = new byte[(samples.Length + BlockSamples - 1) / BlockSamples * BlockBytes];
        var state = new Adpcm();
        for (var start = 0; start < samples.Length; start += BlockSamples)
        {
            var block = samples.Slice(start, Math.Min(BlockSamples, samples.Length - start));
            var packed = data.AsSpan(start / BlockSamples * BlockBytes, BlockBytes);
            state.Pack(block, state.BestHeader(block), packed);
        }

        return data;
    }

    public float Read(byte[] data, int index)
    {
        var (block, place) = Math.DivRem(index, BlockSamples);
        var header = data[block * BlockBytes];
        var code = data[block * BlockBytes + 1 + place / 2] >> place % 2 * 4 & 15;
        return Push(Predict(header) + (code - 8) * Steps[header % StepCount]);
    }

    private readonly int BestHeader(ReadOnlySpan<float> block)
    {
        Span<byte> scratch = stackalloc byte[BlockBytes];
        var (best, leastError) = (0, float.MaxValue);
        for (var predictor = 0; predictor < Predictors.Length * StepCount; predictor += StepCount)
        {
            var (ideal, peak) = (this, 0f);
            foreach (var sample in block)
                peak = MathF.Max(peak, MathF.Abs(ideal.Predict(predictor) - ideal.Push(sample)));

            var found = Array.BinarySearch(Steps, peak / 7);
            var fitting = Math.Clamp(found < 0 ? ~found : found, 1, StepCount - 2);
            for (var header = predictor + fitting - 1; header <= predictor + fitting + 1; header++)
            {
                var trial = this;
                var error = trial.Pack(block, header, scratch);
                if (error < leastError)
                    (best, leastError) = (header, error);
            }
        }

        return best;
    }

    /// <summary>Returns the squared error.</summary>
    private float Pack(ReadOnlySpan<float> block, int header, Span<byte> packed)
    {
        packed.Clear();
        packed[0] = (byte)header;
        var (step, error) = (Steps[header % StepCount], 0f);
        for (var i = 0; i < block.Length; i++)
        {
            var prediction = Predict(header);
            var code = Math.Clamp((int)MathF.Round((block[i] - prediction) / step), -8, 7);
            packed[1 + i / 2] |= (byte)(code + 8 << i % 2 * 4);
            var miss = Push(prediction + code * step) - block[i];
            error += miss * miss;
        }

        return error;
    }

    private readonly float Predict(int header) => Vector2.Dot(Predictors[header / StepCount], new Vector2(last, beforeLast));

    private float Push(float sample)
    {
        (beforeLast, last) = (last, sample);
        return sample;
    }
}
