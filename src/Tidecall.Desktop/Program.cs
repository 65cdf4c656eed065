using Tidecall.Desktop;
using Tidecall.Game.App;

return new DesktopProgram(args).Run(GameProgram.Start);
