/*
 * Pins the byte layout of frames by encoding known values, comparing the hex text and decoding it
 * again, and checks the limits of the length field.
 */
using Tidecall.Game.Net;

namespace Tidecall.Game.Tests.Net;

public sealed class FrameCodecTests
{
    /// <summary>
    /// The first 20 bits hold the whole length, the next 12 the code: 0000E007 is 14 bytes, a
    /// header of 12 and a payload of 2, with code 7. Both numbers follow, big-endian.
    /// </summary>
    [Theory]
    [InlineData(2, 1, 1, "", "0000C0020000000100000001")]
    [InlineData(7, 1, 1, "0801", "0000E00700000001000000010801")]
    [InlineData(1023, -1, int.MinValue, "AABBCC", "0000F3FFFFFFFFFF80000000AABBCC")]
    public void FramesHaveTheirWireForm(int code, int sequenceNo, int requestNo, string payload, string wire)
    {
        var bytes = FrameCodec.Encode(new Frame(code, sequenceNo, requestNo, Convert.FromHexString(payload)));
        Assert.Equal(wire, Convert.ToHexString(bytes));

        // An incomplete frame gives null and consumes nothing, so the caller can retry with more
        // bytes. Bytes after a full frame are left unread.
        Assert.Null(FrameCodec.Decode(bytes.AsSpan(..^1), out var read));
        Assert.Equal(0, read);

        var frame = FrameCodec.Decode([.. bytes, 0xEE], out read)!;
        Assert.Equal((code, sequenceNo, requestNo), (frame.Code, frame.SequenceNo, frame.RequestNo));
        Assert.Equal((payload, bytes.Length), (Convert.ToHexString(frame.Payload), read));
    }

    [Fact]
    public void LengthsOutsideTheHeadersRangeAreRefused()
    {
        // 12 + 1,048,563 = 1,048,575, the largest value that 20 bits can hold.
        Assert.Equal([0xFF, 0xFF, 0xF0, 0x01], FrameCodec.Encode(new Frame(1, 1, 1, new byte[1_048_563]))[..4]);
        var failure = Assert.Throws<ArgumentException>(() => FrameCodec.Encode(new Frame(1, 1, 1, new byte[1_048_564])));
        Assert.Equal("frame payload too long", failure.Message);
        // A length of 11 is shorter than the header itself.
        Assert.Throws<FormatException>(() => FrameCodec.Decode(Convert.FromHexString("0000B0020000000100000001"), out _));
    }
}
