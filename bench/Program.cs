namespace Knockabout.Bench; static class Program { static void Main() { } }
