namespace Knockabout; static class Program { static void Main() { } }
